import { json, Refusal } from '../http/reply.ts';
import { openRoute, requireOneOf, requireText, type Call } from '../http/route.ts';
import { DEMO } from '../seed/accounts.ts';
import { beginAuthorization, CLIENT_ID, consentPage, LOGIN_CALLBACK } from './authorizations.ts';
import { sha256 } from './secrets.ts';

function authorize(call: Call) {
  const query = Object.fromEntries(call.url.searchParams);
  requireOneOf(query, 'response_type', ['code']);
  requireOneOf(query, 'code_challenge_method', ['S256']);
  const authorization = {
    provider: 'the local portal',
    email: DEMO.email,
    callback: requireOneOf(query, 'redirect_uri', [LOGIN_CALLBACK]),
    // Optional: the request by which the app finds out why a sign-in window was closed has none.
    state: query.state,
    openId: {
      clientId: requireText(query, 'client_id'),
      codeChallenge: requireText(query, 'code_challenge'),
      isGranted: false,
    },
  };
  return consentPage(beginAuthorization(call, authorization), authorization);
}

function exchangeCode({ portal, body }: Call) {
  requireOneOf(body, 'grant_type', ['authorization_code']);
  const code = requireText(body, 'code');
  const authorization = portal.authorizations.get(code);
  // A code is good for one try, right or wrong.
  portal.authorizations.delete(code);
  const account = authorization && portal.accounts.findByEmail(authorization.email);
  const invalid = (reason: string) => new Refusal(400, 'invalid_grant', { error_description: reason });

  if (!account || !authorization.openId?.isGranted) throw invalid('The code is unknown or was used');
  if (body.client_id !== authorization.openId.clientId || body.redirect_uri !== authorization.callback) {
    throw invalid('The code was given to another client');
  }
  if (sha256(requireText(body, 'code_verifier')) !== authorization.openId.codeChallenge) {
    throw invalid('The verifier does not match the challenge');
  }
  return json({ ...portal.sessions.issue(account), token_type: 'Bearer' });
}

export const openIdRoutes = [
  openRoute('GET', '/api/auth/keycloak-issuer', ({ url }) => json({ issuer: `${url.origin}/idp` })),
  openRoute('GET', '/api/auth/keycloak-client-id', () => json({ clientId: CLIENT_ID, mobileClientId: CLIENT_ID })),
  openRoute('GET', '/idp/.well-known/openid-configuration', ({ url }) =>
    json({
      issuer: `${url.origin}/idp`,
      authorization_endpoint: `${url.origin}/idp/authorize`,
      token_endpoint: `${url.origin}/idp/token`,
      code_challenge_methods_supported: ['S256'],
    }),
  ),
  openRoute('GET', '/idp/authorize', authorize),
  openRoute('POST', '/idp/token', exchangeCode),
];
