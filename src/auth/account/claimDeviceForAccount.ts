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

/**
 * Also writes an owner that is already stored: another browser tab may have stored it, and this one saves no texts
 * until it has claimed the device itself.
 */
const writeOwner = (fingerprint: string | null) => writePreference(deviceKeys.accountFingerprint, fingerprint);

/**
 * A sign-in stores its tokens before it claims the device. An app that ends between the two starts with the previous
 * account's texts, and this removes them. Unless both accounts are known, the texts stay: a browser may have lost the
 * stored owner, and they may be this account's own.
 */
export async function finishInterruptedClaim(): Promise<void> {
  const [fingerprint, owner] = await Promise.all([fingerprintStoredAccount().catch(() => null), readOwner()]);
  if (!fingerprint) return;
  await (owner && owner !== fingerprint ? handDeviceTo(fingerprint) : writeOwner(fingerprint));
}

/**
 * After a sign-in: the same person finds their unsent texts and their open conversation again;
 * anybody else, or an account that can't be identified, starts clean.
 */
export async function claimDeviceForAccount(): Promise<void> {
  const fingerprint = await fingerprintStoredAccount().catch(() => null);
  await (fingerprint && fingerprint === (await readOwner()) ? writeOwner(fingerprint) : handDeviceTo(fingerprint));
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
