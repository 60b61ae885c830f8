// A sign-in in a browser window: the app asks for an address, the consent page offers four outcomes,
// and the chosen one goes back as a callback address. A phone follows that address. A browser can't,
// so the page also hands it to the window that opened it, if that window is one of this portal's own.
import { escapeHtml, htmlPage, scriptLiteral } from '../http/htmlPage.ts';
import type { Call } from '../http/route.ts';
import type { Authorization } from './Authorization.ts';
import { randomSecret } from './secrets.ts';

export const CLIENT_ID = 'brimora-local';
export const LOGIN_CALLBACK = 'brimora://login';

const CHOICES = { continue: 'Continue', refuse: 'Refuse', 'wrong-state': 'Wrong state', 'no-token': 'No token' };

export function beginAuthorization({ portal, headers }: Call, authorization: Authorization): string {
  const id = randomSecret();
  const openerOrigin = headers.origin ?? URL.parse(headers.referer ?? '')?.origin;
  portal.authorizations.set(id, { ...authorization, openerOrigin });
  return id;
}

export function consentPage(id: string, { provider, email }: Authorization) {
  const buttons = Object.entries(CHOICES).map(
    ([choice, label]) => `<button name="choice" value="${choice}">${label}</button>`,
  );
  return htmlPage(
    `Sign in with ${provider}`,
    `<p>This is the local portal's stand-in for the provider. It signs you in as <b>${escapeHtml(email)}</b>.</p>
<form method="post" action="/idp/consent">
<input type="hidden" name="request" value="${escapeHtml(id)}">${buttons.join('')}
</form>`,
  );
}

export function callbackPage(call: Call, authorization: Authorization, parameters: Record<string, unknown>) {
  const query = Object.entries(parameters)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
  const address = `${authorization.callback}?${query.join('&')}`;
  return htmlPage(
    'Back to the app',
    `<p><a href="${escapeHtml(address)}">Open the app</a>, or close this window.</p>
<script>
const address = ${scriptLiteral(address)};
if (window.opener) for (const origin of ${scriptLiteral(targetOrigins(call, authorization))}) window.opener.postMessage(address, origin);
else location.replace(address);
</script>`,
  );
}

/** The opener's origin alone when it is known to be ours: a browser logs an error for each origin that misses. */
function targetOrigins({ portal, url }: Call, { openerOrigin }: Authorization): string[] {
  const addresses = [portal.addresses.http, portal.addresses.https].filter((address) => address !== undefined);
  const own = new Set([url.origin, ...addresses, ...addresses.map((name) => name.replace('localhost', '127.0.0.1'))]);
  return openerOrigin && own.has(openerOrigin) ? [openerOrigin] : [...own];
}
