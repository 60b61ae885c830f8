/* The authorization code flow with PKCE (RFC 7636), over the same sign-in window on every platform. */
import { plainFetch } from '@/api/client/postJson';
import { parseDeepLinkQuery } from '@/core/auth/authCallback';
import { bytesToBase64Url } from '@/core/auth/base64Url';
import { buildOAuthState, OAUTH_STATE_BYTE_LENGTH, validateReturnedState } from '@/core/auth/oauthState';
import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import type { AuthPromptResult, ClientProbeResult } from '@/core/auth/SignInFailure';
import { readTokenResponse } from '@/core/auth/tokenRules';
import type { TokenResponse } from '@/core/auth/types';
import { nonBlankText } from '@/core/values/narrow';
import { crypto } from '@/platform/crypto/crypto';
import { withTimeLimit } from '@/platform/wait';
import { webAuthSession } from '@/platform/webAuthSession/webAuthSession';
import { readJsonRecord } from './readJsonRecord';
import type { Authenticate } from './withAuthWindow';

const VERIFIER_BYTE_LENGTH = 32;
const PROBE_TIME_LIMIT_MS = 6000;

type AuthorizationRequest = {
  authorizationEndpoint: string;
  clientId: string;
  redirectUri: string;
  scopes?: readonly string[];
  codeChallenge?: string;
};

export async function discoverEndpoints(issuer: string) {
  const response = await plainFetch(`${stripTrailingSlashes(issuer)}/.well-known/openid-configuration`, {
    headers: { Accept: 'application/json' },
  });
  const discovery = response.ok ? await readJsonRecord(response) : {};
  const authorizationEndpoint = nonBlankText(discovery.authorization_endpoint);
  const tokenEndpoint = nonBlankText(discovery.token_endpoint);
  if (!authorizationEndpoint || !tokenEndpoint) throw new Error('The identity server did not name its endpoints.');
  return { authorizationEndpoint, tokenEndpoint };
}

export async function createSecrets() {
  const state = buildOAuthState(crypto.randomBytes(OAUTH_STATE_BYTE_LENGTH));
  const codeVerifier = bytesToBase64Url(crypto.randomBytes(VERIFIER_BYTE_LENGTH));
  return { state, codeVerifier, codeChallenge: bytesToBase64Url(await crypto.sha256(codeVerifier)) };
}

function buildAuthorizationUrl(request: AuthorizationRequest, state?: string): string {
  const { authorizationEndpoint: endpoint, codeChallenge, scopes = ['openid'] } = request;
  const query = new URLSearchParams({
    client_id: request.clientId,
    redirect_uri: request.redirectUri,
    response_type: 'code',
    scope: scopes.join(' '),
    ...(codeChallenge ? { code_challenge: codeChallenge, code_challenge_method: 'S256' } : {}),
    ...(state ? { state } : {}),
    ...(webAuthSession.remembersLastPerson ? { prompt: 'login' } : {}),
  });
  return `${endpoint}${endpoint.includes('?') ? '&' : '?'}${query.toString()}`;
}

export async function promptForCode(
  request: AuthorizationRequest,
  state: string,
  authenticate: Authenticate,
): Promise<AuthPromptResult> {
  const result = await authenticate(buildAuthorizationUrl(request, state), request.redirectUri);
  if (result.type !== 'success') return { type: 'cancelled' };
  const params = parseDeepLinkQuery(result.url);
  if (params.error) return { type: 'error', errorCode: params.error, params };
  return validateReturnedState(state, params.state) ? { type: 'success', params } : { type: 'error' };
}

/**
 * An identity server that doesn't know the app shows its own error page and never calls back, so the user
 * closes the window. One more request to it distinguishes this from a deliberate cancel.
 */
export async function probeAuthorizationClient({
  authorizationEndpoint,
  timeoutMs = PROBE_TIME_LIMIT_MS,
  ...request
}: Omit<AuthorizationRequest, 'authorizationEndpoint'> & {
  authorizationEndpoint?: string;
  timeoutMs?: number;
}): Promise<ClientProbeResult> {
  if (!authorizationEndpoint) return 'unknown';
  const url = buildAuthorizationUrl({ ...request, authorizationEndpoint });
  try {
    const { status } = await withTimeLimit(timeoutMs, (signal) =>
      fetch(url, { headers: { Accept: 'text/html' }, signal }),
    );
    return status === 400 || status === 401 ? 'rejected' : 'accepted';
  } catch {
    return 'unknown';
  }
}

export async function exchangeCode(exchange: {
  tokenEndpoint: string;
  clientId: string;
  redirectUri: string;
  code: string;
  codeVerifier: string;
}): Promise<TokenResponse> {
  const response = await plainFetch(exchange.tokenEndpoint, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams({
      grant_type: 'authorization_code',
      client_id: exchange.clientId,
      code: exchange.code,
      redirect_uri: exchange.redirectUri,
      code_verifier: exchange.codeVerifier,
    }).toString(),
  });
  const answer = await readJsonRecord(response);
  const tokens = response.ok ? readTokenResponse(answer) : undefined;
  if (tokens) return tokens;
  throw new Error(
    nonBlankText(answer.error_description) ?? nonBlankText(answer.error) ?? 'The identity server gave no token.',
  );
}
