import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { loadTokens } from '@/api/session/tokenStore';
import { bytesToBase64Url } from '@/core/auth/base64Url';
import { readIdTokenClaims, resolveAccountIdentity } from '@/core/auth/claims';
import { crypto } from '@/platform/crypto/crypto';
import { cacheFiles } from '@/platform/files/cacheFiles';
import { EXPORT_FOLDER } from '@/platform/files/exportFolder';
import { accountKeyPrefixes, deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

async function fingerprintStoredAccount(): Promise<string | null> {
  const identity = resolveAccountIdentity(readIdTokenClaims((await loadTokens())?.idToken));
  return identity ? bytesToBase64Url(await crypto.sha256(identity)) : null;
}

const readOwner = () => readPreference(deviceKeys.accountFingerprint);
const writeOwner = (fingerprint: string | null) => writePreference(deviceKeys.accountFingerprint, fingerprint);

/**
 * A sign-in stores its tokens before it claims the device, so an app that ends between the two starts with the last
 * account's texts. Without both names nothing proves that, and everything stays.
 *
 * A device without an owner gets this one. If a browser has lost the entry, another tab may put it back, and this one
 * would write no text any more. It may have done so since this tab began to load, so the same owner is written again.
 */
export async function finishInterruptedClaim(): Promise<void> {
  const [fingerprint, owner] = await Promise.all([fingerprintStoredAccount().catch(() => null), readOwner()]);
  if (!fingerprint) return;
  if (owner && owner !== fingerprint) await handDeviceTo(fingerprint);
  else await writeOwner(fingerprint);
}

/**
 * After a sign-in: the same person finds their unsent texts and their open conversation again;
 * anybody else, or an account that can't be identified, starts clean.
 */
export async function claimDeviceForAccount(): Promise<void> {
  const fingerprint = await fingerprintStoredAccount().catch(() => null);
  // The same owner is written again, for the browser's store to hold on to the texts from now on.
  if (fingerprint && fingerprint === (await readOwner())) await writeOwner(fingerprint);
  else await handDeviceTo(fingerprint);
}

/** Removes what another account's sign-in would. Call it after the sign-out. */
export const forgetDeletedAccount = () => handDeviceTo(null);

async function handDeviceTo(fingerprint: string | null): Promise<void> {
  await runAccountChangeCleanups();
  cacheFiles.removeFolder(EXPORT_FOLDER);
  await Promise.allSettled(accountKeyPrefixes.map((prefix) => keyValueStore.removeStartingWith(prefix)));
  // The fingerprint is written last, so that after a crash the cleanup runs again.
  await writeOwner(fingerprint);
}
