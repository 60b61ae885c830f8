/*
 * Social and organisation sign-in: a portal names an authorization address, the user signs in there, and the
 * tokens come back in a callback address. A callback is taken only as the result of the window opened here,
 * never from a link: the organisation flow has no state, and must come back with the portal that was asked.
 */
import { postJson } from '@/api/client/postJson';
import { saveAuthClientId, saveSession, saveTokens } from '@/api/session/tokenStore';
import {
  ENTERPRISE_CALLBACK_URL,
  parseAuthCallbackUrl,
  SOCIAL_CALLBACK_URL,
  type CallbackTokens,
} from '@/core/auth/authCallback';
import { portalUrlToInstanceDomain } from '@/core/auth/enterpriseDomains';
import { buildOAuthState, OAUTH_STATE_BYTE_LENGTH } from '@/core/auth/oauthState';
import { buildPortalBaseUrl } from '@/core/auth/portalAddress';
import type { EnterpriseSignInRequest, IdpSignInResult, OAuthProviders } from '@/core/auth/types';
import { asRecord, isRecord, nonBlankText } from '@/core/values/narrow';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { crypto } from '@/platform/crypto/crypto';
import { withTimeLimit } from '@/platform/wait';
import { readJsonRecord } from './readJsonRecord';
import { withAuthWindow } from './withAuthWindow';

const ANSWER_TIME_LIMIT_MS = 10_000;

/** The states that no callback has brought back yet: as in `signInWithBrimora`, an earlier page may still answer. */
const openStates = new Set<string>();

type ProviderFlow = {
  initiateUrl: string;
  initiateBody: Record<string, unknown>;
  callbackUrl: string;
  /** Only social sign-in has one. Its callback must bring back this state, or that of an earlier page. */
  state?: string;
  /** The portal of the session. Only a callback that has brought back its state may name another. */
  instanceDomain: string;
};

function requestAuthorizationUrl(address: string, body: unknown): Promise<string | undefined> {
  return withTimeLimit(ANSWER_TIME_LIMIT_MS, async (signal) => {
    const response = await postJson(address, body, signal);
    const answer = response.ok ? await readJsonRecord(response) : {};
    return nonBlankText(answer.authorization_url) ?? nonBlankText(answer.authUrl);
  }).catch(() => undefined);
}

async function clearStaleSession(): Promise<void> {
  await saveTokens(null);
  await saveAuthClientId(null);
}

/** Any app on the phone can open a callback address, and would then receive every chat at a portal of its choice. */
function isAnswerTo({ state, instanceDomain }: ProviderFlow, tokens: CallbackTokens): boolean {
  if (state) return openStates.delete(tokens.state ?? '');
  const [asked, named] = [instanceDomain, tokens.instanceDomain ?? instanceDomain].map(portalUrlToInstanceDomain);
  return asked?.toLowerCase() === named?.toLowerCase();
}

function persistCallbackSession({ state, instanceDomain }: ProviderFlow, tokens: CallbackTokens): Promise<void> {
  return saveSession({
    instanceDomain: (state && tokens.instanceDomain) || instanceDomain,
    clientId: tokens.clientId ?? null,
    tokens: {
      access_token: tokens.accessToken,
      refresh_token: tokens.refreshToken,
      id_token: tokens.idToken,
      expires_in: tokens.expiresIn,
      refresh_expires_in: tokens.refreshExpiresIn,
    },
  });
}

function runProviderFlow(flow: ProviderFlow): Promise<IdpSignInResult> {
  return withAuthWindow(async (authenticate): Promise<IdpSignInResult> => {
    await clearStaleSession();
    const authorizationUrl = await requestAuthorizationUrl(flow.initiateUrl, flow.initiateBody);
    if (!authorizationUrl) return { status: 'error', code: 'initiate' };

    const result = await authenticate(authorizationUrl, flow.callbackUrl);
    if (result.type !== 'success') return { status: 'cancelled' };
    const callback = parseAuthCallbackUrl(result.url);
    if (callback.kind !== 'tokens') return { status: 'error', code: callback.kind === 'error' ? 'provider' : 'tokens' };
    if (!isAnswerTo(flow, callback.tokens)) return { status: 'error', code: 'state' };

    await persistCallbackSession(flow, callback.tokens);
    return { status: 'success', email: callback.tokens.email };
  });
}

export function signInWithSocialProvider(providerId: string): Promise<IdpSignInResult> {
  const state = buildOAuthState(crypto.randomBytes(OAUTH_STATE_BYTE_LENGTH));
  openStates.add(state);
  return runProviderFlow({
    initiateUrl: `${buildPortalBaseUrl(mobileConfig.portalBaseUrl)}/api/oauth/initiate/${providerId}`,
    initiateBody: { redirect_uri: SOCIAL_CALLBACK_URL, mobile: true, state },
    callbackUrl: SOCIAL_CALLBACK_URL,
    state,
    instanceDomain: mobileConfig.portalBaseUrl,
  });
}

export function signInWithEnterpriseIdp(request: EnterpriseSignInRequest): Promise<IdpSignInResult> {
  const { instanceDomain, email, idpHint, locale } = request;
  return runProviderFlow({
    initiateUrl: `${buildPortalBaseUrl(instanceDomain)}/api/auth/enterprise-oauth/initiate`,
    initiateBody: {
      domain: instanceDomain,
      email: email.trim(),
      idp_hint: idpHint || undefined,
      locale: locale || undefined,
    },
    callbackUrl: ENTERPRISE_CALLBACK_URL,
    instanceDomain,
  });
}

/** Empty when social sign-in is off; null when the list can't be read. */
export function fetchOAuthProviders(): Promise<OAuthProviders | null> {
  return withTimeLimit(ANSWER_TIME_LIMIT_MS, async (signal) => {
    const url = `${buildPortalBaseUrl(mobileConfig.portalBaseUrl)}/api/oauth/providers`;
    const response = await fetch(url, { headers: { Accept: 'application/json' }, signal });
    if (!response.ok) return null;
    const { enabled, providers } = asRecord(await response.json()) ?? {};
    if (enabled !== true || !isRecord(providers)) return {};
    return Object.fromEntries(Object.entries(providers).map(([id, offered]) => [id, offered === true]));
  }).catch(() => null);
}
