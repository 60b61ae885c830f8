/*
 * The one token refresh of the app. Refresh tokens rotate, so a second call with the same token would be
 * rejected and end the session: callers of one session share the call that is in flight, and
 * browser tabs take turns.
 *
 * The answer may come late. It counts only while the session is the same and the store still holds the
 * token that was sent; otherwise it could undo a sign-out, or end somebody else's session.
 */
import { getBaseUrl } from '@/api/client/baseUrl';
import { confirmStatus } from '@/api/client/confirmStatus';
import { BAD_GATEWAY, postJson } from '@/api/client/postJson';
import { readTokenResponse, resolveRefreshClientId } from '@/core/auth/tokenRules';
import type { StoredTokens } from '@/core/auth/types';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { forceLogout } from './forceLogout';
import { sessionSignal } from './sessionSignal';
import { loadAuthClientId, loadTokens, saveRefreshedTokens } from './tokenStore';

export type RefreshOutcome =
  | { kind: 'refreshed'; tokens: StoredTokens }
  | { kind: 'transient'; reason: 'network' }
  | { kind: 'transient'; reason: 'server'; status: number }
  | { kind: 'fatal'; reason: 'missingRefreshToken'; loggedOut: false }
  | { kind: 'fatal'; reason: 'rejected'; loggedOut: true };

/** The outcome of a refresh that failed for a temporary reason and left the session as it was. */
export const NO_REFRESH: RefreshOutcome = { kind: 'transient', reason: 'network' };

const REJECTION_STATUSES = [400, 401, 403];

let inFlight: { sessionEnded: AbortSignal; outcome: Promise<RefreshOutcome> } | undefined;

/** Returns undefined when the network fails or the session ends. The next session needs the lock at once. */
async function requestTokens(baseUrl: string, body: unknown, sessionEnded: AbortSignal) {
  const url = `${baseUrl}/api/auth/keycloak-token-refresh`;
  const send = () => postJson(url, body, sessionEnded);
  const response = await confirmStatus(400, baseUrl, send, sessionEnded).catch(() => undefined);
  return response && { ok: response.ok, status: response.status, text: await response.text() };
}

async function refreshTokens(sessionEnded: AbortSignal): Promise<RefreshOutcome> {
  const sentToken = (await loadTokens())?.refreshToken;
  if (!sentToken) return { kind: 'fatal', reason: 'missingRefreshToken', loggedOut: false };
  return browserTabs.exclusively('refresh', () => exchangeToken(sentToken, sessionEnded));
}

async function exchangeToken(sentToken: string, sessionEnded: AbortSignal): Promise<RefreshOutcome> {
  const current = await loadTokens();
  if (sessionEnded.aborted || !current) return NO_REFRESH;
  // The tab that had its turn before this one has refreshed for both.
  if (current.refreshToken !== sentToken) return { kind: 'refreshed', tokens: current };

  const clientId = resolveRefreshClientId(await loadAuthClientId(), mobileConfig.keycloakClientId);
  const baseUrl = await getBaseUrl();
  if (sessionEnded.aborted) return NO_REFRESH;

  const body = { refresh_token: sentToken, client_id: clientId || undefined };
  const response = await requestTokens(baseUrl, body, sessionEnded);
  if (!response) return NO_REFRESH;

  // Nothing may be awaited between this check and the write or logout that depends on it.
  const stored = await loadTokens();
  if (sessionEnded.aborted || !stored) return NO_REFRESH;
  // Another tab has signed in to the same account meanwhile.
  if (stored.refreshToken !== sentToken) return { kind: 'refreshed', tokens: stored };

  // A 403 with a web page comes from a gateway or firewall, and says nothing about the session. A 400 or 401 counts also
  // with a page: some servers put their own errors into one, and the session would never end.
  const isFromGateway = response.status > 401 && response.text.trimStart().startsWith('<');
  const status = isFromGateway ? BAD_GATEWAY : response.status;
  if (REJECTION_STATUSES.includes(status)) {
    await forceLogout();
    return { kind: 'fatal', reason: 'rejected', loggedOut: true };
  }
  const answer = response.ok ? readTokenResponse(JSON.parse(response.text)) : undefined;
  if (!answer) return { kind: 'transient', reason: 'server', status };
  return { kind: 'refreshed', tokens: await saveRefreshedTokens(answer) };
}

/** Runs the shared refresh or joins it. Rejects when the secure store fails or a 2xx answer is not JSON. */
export function refreshAccessTokenOutcome(): Promise<RefreshOutcome> {
  if (inFlight && !inFlight.sessionEnded.aborted) return inFlight.outcome;
  const sessionEnded = sessionSignal();
  const outcome = refreshTokens(sessionEnded).finally(() => {
    if (inFlight?.outcome === outcome) inFlight = undefined;
  });
  inFlight = { sessionEnded, outcome };
  return outcome;
}

/** @public */
export async function refreshAccessToken(): Promise<StoredTokens | undefined> {
  const outcome = await refreshAccessTokenOutcome();
  return outcome.kind === 'refreshed' ? outcome.tokens : undefined;
}

/** @public */
export function isFatalRefreshOutcome(outcome: RefreshOutcome): boolean {
  return outcome.kind === 'fatal';
}
