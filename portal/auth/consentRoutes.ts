import { json, Refusal } from '../http/reply.ts';
import { openRoute, requireOneOf, requireText, type Call } from '../http/route.ts';
import { DEMO, ORGANISATIONS } from '../seed/accounts.ts';
import { textOrEmpty } from '../values.ts';
import type { Authorization } from './Authorization.ts';
import { beginAuthorization, callbackPage, CLIENT_ID, consentPage, LOGIN_CALLBACK } from './authorizations.ts';
import { randomSecret } from './secrets.ts';

const SOCIAL_CALLBACK = 'brimora://oauth-callback';
const SOCIAL_PROVIDERS = new Map([
  ['apple', 'Apple'],
  ['x', 'X'],
  ['linkedin', 'LinkedIn'],
  ['facebook', 'Facebook'],
  ['microsoft', 'Microsoft'],
  ['google', 'Google'],
]);

function authorizationUrl(call: Call, authorization: Authorization) {
  return json({
    authorization_url: `${call.url.origin}/idp/consent?request=${beginAuthorization(call, authorization)}`,
  });
}

function beginSocialSignIn(call: Call) {
  const provider = SOCIAL_PROVIDERS.get(call.id);
  if (!provider) throw new Refusal(404, `Unknown sign-in provider "${call.id}"`);
  const callback = requireOneOf(call.body, 'redirect_uri', [SOCIAL_CALLBACK]);
  return authorizationUrl(call, { provider, email: DEMO.email, callback, state: requireText(call.body, 'state') });
}

function beginOrganisationSignIn(call: Call) {
  const email = requireText(call.body, 'email').trim().toLowerCase();
  requireText(call.body, 'domain');
  const organisation = ORGANISATIONS.find(({ email_domains }) => email_domains.includes(email.split('@')[1] ?? ''));
  if (!organisation) throw new Refusal(404, 'No organisation uses this email domain');
  const provider = organisation.identity_provider_name ?? organisation.display_name;
  return authorizationUrl(call, { provider, email, callback: LOGIN_CALLBACK });
}

function requireAuthorization({ portal }: Call, id: string): Authorization {
  const authorization = portal.authorizations.get(id);
  if (!authorization) throw new Refusal(404, 'This sign-in is over. Start it again in the app.');
  return authorization;
}

function decide(call: Call) {
  const id = textOrEmpty(call.body.request);
  const authorization = requireAuthorization(call, id);
  const choice = requireOneOf(call.body, 'choice', ['continue', 'refuse', 'wrong-state', 'no-token']);
  call.portal.authorizations.delete(id);

  const state = choice === 'wrong-state' ? randomSecret() : authorization.state;
  if (choice === 'no-token') return callbackPage(call, authorization, { state });
  if (choice === 'refuse') {
    const refusal = { error: 'access_denied', error_description: 'The sign-in was refused' };
    return callbackPage(call, authorization, { ...refusal, state });
  }
  return callbackPage(call, authorization, { ...grant(call, authorization), state });
}

function grant({ portal, url }: Call, authorization: Authorization) {
  const { email, openId } = authorization;
  if (openId) {
    const code = randomSecret();
    portal.authorizations.set(code, { ...authorization, openId: { ...openId, isGranted: true } });
    return { code };
  }
  // An organisation vouches for its people: they have an account from their first sign-in on.
  const account =
    portal.accounts.findByEmail(email) ??
    portal.accounts.save({ email, firstName: email.split('@')[0] ?? email, lastName: '' });
  const isOrganisation = authorization.callback === LOGIN_CALLBACK;
  const instance = isOrganisation ? (portal.addresses.https ?? url.origin) : url.origin;
  return { ...portal.sessions.issue(account), email, client_id: CLIENT_ID, instance_domain: instance };
}

export const consentRoutes = [
  openRoute('GET', '/api/oauth/providers', () =>
    json({ enabled: true, providers: Object.fromEntries([...SOCIAL_PROVIDERS.keys()].map((id) => [id, true])) }),
  ),
  openRoute('POST', '/api/oauth/initiate/:id', beginSocialSignIn),
  openRoute('GET', '/api/auth/enterprise-domains', ({ portal, url }) => {
    const portal_url = portal.addresses.https ?? url.origin;
    return json({ status: 'success', data: ORGANISATIONS.map((organisation) => ({ portal_url, ...organisation })) });
  }),
  openRoute('POST', '/api/auth/enterprise-oauth/initiate', beginOrganisationSignIn),
  openRoute('GET', '/idp/consent', (call) => {
    const id = call.url.searchParams.get('request') ?? '';
    return consentPage(id, requireAuthorization(call, id));
  }),
  openRoute('POST', '/idp/consent', decide),
];
