import { plainFetch } from '@/api/client/postJson';
import { saveSession } from '@/api/session/tokenStore';
import { ENTERPRISE_CALLBACK_URL } from '@/core/auth/authCallback';
import { resolveMobileClientIdFromPayload, type ClientIdResolution } from '@/core/auth/mobileClientId';
import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import { classifyAuthPromptFailure } from '@/core/auth/SignInFailure';
import { nonBlankText } from '@/core/values/narrow';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import {
  createSecrets,
  discoverEndpoints,
  exchangeCode,
  probeAuthorizationClient,
  promptForCode,
} from './openIdConnect';
import { readJsonRecord } from './readJsonRecord';
import { withAuthWindow } from './withAuthWindow';

/** The last scope asks for a refresh token. */
const SCOPES = ['openid', 'profile', 'email', 'offline_access'];

/**
 * When the user leaves Android's sign-in page to fetch a code, and comes back by the app's icon, the page is gone. The
 * next try brings back that very page, whatever address it asks for. So the secrets stay the same until a page has
 * answered.
 */
let unanswered: ({ endpoint: string } & Awaited<ReturnType<typeof createSecrets>>) | undefined;

async function fetchIssuer(portal: string): Promise<string> {
  const response = await plainFetch(`${portal}/api/auth/keycloak-issuer`);
  if (!response.ok) throw new Error('Keycloak issuer is not configured for this portal.');
  const issuer = nonBlankText((await readJsonRecord(response)).issuer);
  if (!issuer) throw new Error('Keycloak issuer response was empty.');
  return issuer;
}

async function resolveMobileClientId(portal: string): Promise<ClientIdResolution> {
  const response = await plainFetch(`${portal}/api/auth/keycloak-client-id`, {
    headers: { Accept: 'application/json' },
  }).catch(() => undefined);
  const answer = response?.ok ? await readJsonRecord(response) : {};
  return resolveMobileClientIdFromPayload(answer, mobileConfig.keycloakClientId);
}

/** Signs in at a portal's identity server and stores the session. `describeSignInError` has the failures' texts. */
export function signInWithBrimora(portalAddress = mobileConfig.portalBaseUrl): Promise<void> {
  const portal = stripTrailingSlashes(portalAddress);

  return withAuthWindow(async (authenticate) => {
    const issuer = await fetchIssuer(portal);
    const { clientId } = await resolveMobileClientId(portal);
    const { authorizationEndpoint, tokenEndpoint } = await discoverEndpoints(issuer);
    if (unanswered?.endpoint !== authorizationEndpoint) {
      unanswered = { endpoint: authorizationEndpoint, ...(await createSecrets()) };
    }
    const { state, codeVerifier, codeChallenge } = unanswered;
    const client = { clientId, redirectUri: ENTERPRISE_CALLBACK_URL };
    const request = { ...client, authorizationEndpoint, scopes: SCOPES, codeChallenge };

    const prompt = await promptForCode(request, state, authenticate);
    if (prompt.type !== 'cancelled') unanswered = undefined;
    const code = prompt.type === 'success' ? prompt.params?.code : undefined;
    if (!code) throw classifyAuthPromptFailure(prompt, await probeAuthorizationClient(request));

    const tokens = await exchangeCode({ ...client, tokenEndpoint, code, codeVerifier });
    await saveSession({ instanceDomain: portal, clientId, tokens: { ...tokens, refresh_expires_in: undefined } });
  });
}
