/*
 * The three secure-store entries of a session: the token record, the portal, and the client id that a
 * refresh sends.
 *
 * The token record alone makes a session real. A sign-in writes it last and a sign-out deletes it first,
 * so a crash between two writes leaves a signed-out device, never a token beside the wrong portal.
 *
 * `sessionSignal` fires whenever anything but a refresh writes or deletes the record. It fires at the call,
 * before the store has answered, and operations on the record run one at a time. So a caller whose signal
 * hasn't fired after a read has read the record of its own session.
 *
 * Every request reads the portal and the record, and a secure store is slow. Requests that start together, as the
 * pictures of a grid do, share those reads.
 *
 * Browser tabs share the entries. A tab whose session another one has ended or replaced leaves it: from then on it
 * reads no record and deletes none, until it signs in itself or restarts. It also leaves when the record is gone, as
 * after the browser's data was cleared.
 *
 * A refresh uses up the stored refresh token. If the device is too full for the new record, all tabs keep it in memory
 * until the stored one changes.
 */
import { createListeners } from '@/api/listeners';
import { createSerialQueue } from '@/api/serialQueue';
import { readIdTokenClaims, resolveAccountIdentity } from '@/core/auth/claims';
import { SignInFailure } from '@/core/auth/SignInFailure';
import { toStoredTokens } from '@/core/auth/tokenRules';
import type { SignedOutReason, StoredAuthClientId, StoredTokens, TokenResponse } from '@/core/auth/types';
import { asRecord, asText, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { browserTabs, type RememberedSecrets } from '@/platform/browserTabs/browserTabs';
import { secureKeys, type SecureKey } from '@/platform/secureStore/secureKeys';
import { secureStore } from '@/platform/secureStore/secureStore';
import { wait } from '@/platform/wait';
import { runSessionEndCleanups } from './sessionCleanup';
import { perSession, renewSessionSignal } from './sessionSignal';

const { tokens: TOKENS_KEY, instanceDomain: INSTANCE_DOMAIN_KEY, authClientId: AUTH_CLIENT_ID_KEY } = secureKeys;

/** Time for another tab to announce the sign-out that removed the record, or a browser to clear its other stores. */
const GONE_AFTER_MS = 500;

type LeavingReason = Extract<SignedOutReason, 'otherTab' | 'notStored'>;
type TabSession = RememberedSecrets & { account?: string; endedBy?: 'thisTab' | 'elsewhere' };

const operations = createSerialQueue();
const thisTab = perSession((): TabSession => ({ stored: {} }));
const sessionLeft = createListeners<LeavingReason>();

export const onSessionLeft = sessionLeft.add;

/** True from the end of a session to the next sign-in. */
export const hasSessionEnded = () => thisTab().endedBy !== undefined;
export const hasLeftSession = () => thisTab().endedBy === 'elsewhere';

/** Ends the session in this tab alone. What is stored belongs to the tab that changed it. */
export function leaveSession(reason: LeavingReason = 'otherTab'): void {
  if (hasLeftSession()) return;
  void runSessionEndCleanups();
  thisTab().endedBy = 'elsewhere';
  sessionLeft.emit(reason);
}

const accountOf = (record: StoredTokens) => resolveAccountIdentity(readIdTokenClaims(record.idToken));

/** Another tab's announcement may come after its record, or not reach a suspended tab at all. */
function isOtherAccount(record: StoredTokens): boolean {
  const account = accountOf(record);
  // The first record that a restarted tab reads says whose session it is.
  thisTab().account ??= account;
  return account !== undefined && account !== thisTab().account;
}

export async function getSecureValue(key: SecureKey, session = thisTab()): Promise<string | null> {
  const entry = await secureStore.get(key).catch((error: unknown) => {
    // Once a full disk has refused a write, Chromium doesn't read from it either.
    if (!session.unstored) throw error;
    return session.stored[key] ?? null;
  });
  if (key === TOKENS_KEY && entry !== session.stored[key]) session.unstored = undefined;
  session.stored[key] = entry;
  return entry;
}

export function setSecureValue(key: SecureKey, value: string | null): Promise<void> {
  return value === null ? secureStore.remove(key) : secureStore.set(key, value);
}

async function noteRecordGone(reader: TabSession): Promise<void> {
  await wait(GONE_AFTER_MS);
  if (reader !== thisTab() || (await getSecureValue(TOKENS_KEY))) return;
  leaveSession('notStored');
  browserTabs.announce('notStored');
}

async function readRecord(reader: TabSession): Promise<StoredTokens | null> {
  const hadRecord = Boolean(reader.stored[TOKENS_KEY]);
  const stored = await getSecureValue(TOKENS_KEY, reader);
  const text = reader.unstored ?? stored;
  if (!text && hadRecord) await noteRecordGone(reader);
  if (!text || hasLeftSession()) return null;
  const record = parseJson(text);
  if (record === undefined) {
    void runSessionEndCleanups();
    await setSecureValue(TOKENS_KEY, null);
  }
  if (!isRecord(record)) return null;
  const tokens = record as StoredTokens;
  // A read that was queued before this tab's own sign-in has found the previous record, which proves nothing.
  if (reader === thisTab() && !reader.endedBy && isOtherAccount(tokens)) leaveSession();
  return hasLeftSession() ? null : tokens;
}

export function loadTokens(): Promise<StoredTokens | null> {
  const reader = thisTab();
  return operations.read(TOKENS_KEY, () => readRecord(reader));
}

/** Begins a session, or with null ends it. */
export function saveTokens(record: StoredTokens | null): Promise<void> {
  if (record) renewSessionSignal();
  else void runSessionEndCleanups();
  Object.assign(thisTab(), record ? { account: accountOf(record) } : { endedBy: 'thisTab' });
  return operations.run(TOKENS_KEY, async () => {
    await setSecureValue(TOKENS_KEY, record && JSON.stringify(record));
    if (!record) browserTabs.announce('signedOut');
  });
}

export async function saveTokenResponse(response: TokenResponse): Promise<StoredTokens> {
  const record = toStoredTokens(response);
  await saveTokens(record);
  return record;
}

/** Replaces the record within the running session. For the token refresh alone. */
export async function saveRefreshedTokens(response: TokenResponse): Promise<StoredTokens> {
  const record = toStoredTokens(response);
  const text = JSON.stringify(record);
  const session = thisTab();
  await operations.run(TOKENS_KEY, () =>
    setSecureValue(TOKENS_KEY, text).catch(() => {
      session.unstored = text;
      browserTabs.announce({ stored: session.stored, unstored: text });
    }),
  );
  return record;
}

/** Another tab has refreshed the tokens on a full device. */
export function takeUnstored(tokens: RememberedSecrets): void {
  Object.assign(thisTab(), tokens);
}

export async function hasStoredSession(): Promise<boolean> {
  const tokens = await loadTokens();
  return Boolean(tokens?.accessToken && tokens.refreshToken);
}

export function loadInstanceDomain(): Promise<string | null> {
  return operations.read(INSTANCE_DOMAIN_KEY, () => getSecureValue(INSTANCE_DOMAIN_KEY));
}

export function saveInstanceDomain(address: string | null): Promise<void> {
  return operations.run(INSTANCE_DOMAIN_KEY, () => setSecureValue(INSTANCE_DOMAIN_KEY, address));
}

export async function loadAuthClientId(): Promise<StoredAuthClientId> {
  const text = await getSecureValue(AUTH_CLIENT_ID_KEY);
  if (!text) return { set: false, clientId: null };
  const entry = parseJson(text);
  if (entry === undefined || entry === null) {
    await clearAuthClientId();
    return { set: false, clientId: null };
  }
  return { set: true, clientId: asText(asRecord(entry)?.clientId) || null };
}

/** Null is a value too: refreshes of this session send no client id. */
export function saveAuthClientId(clientId: string | null): Promise<void> {
  return setSecureValue(AUTH_CLIENT_ID_KEY, JSON.stringify({ clientId }));
}

export function clearAuthClientId(): Promise<void> {
  return setSecureValue(AUTH_CLIENT_ID_KEY, null);
}

/** Stores the result of a sign-in. */
export async function saveSession(session: {
  instanceDomain: string;
  clientId: string | null;
  tokens: TokenResponse;
}): Promise<void> {
  // Without a refresh token there is no session. An identity server leaves it out where the app may not ask for it.
  if (!session.tokens.refresh_token) throw new SignInFailure('clientNotConfigured');
  await saveInstanceDomain(session.instanceDomain);
  await saveAuthClientId(session.clientId);
  await saveTokenResponse(session.tokens);
}

/** Deletes all three entries, as the user's own sign-out does. */
export async function deleteSession(): Promise<void> {
  await saveTokens(null);
  await clearAuthClientId();
  await saveInstanceDomain(null);
}
