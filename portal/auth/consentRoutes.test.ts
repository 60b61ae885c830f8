import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { openPortal } from '../testing/openPortal.ts';
import { sha256 } from './secrets.ts';

const HOSTILE = `</script><script>alert("x")</script>&'`;

/** Presses a button of the consent page and runs the next page's script as a pop-up would. */
async function choose(pageUrl: string, choice: string) {
  const page = await (await fetch(pageUrl)).text();
  const request = /name="request" value="([^"]+)"/.exec(page)?.[1] ?? '';
  const body = new URLSearchParams({ request, choice });
  const next = await (await fetch(new URL('/idp/consent', pageUrl), { method: 'POST', body })).text();
  const posted: { address: string; origin: string }[] = [];
  const postMessage = (address: string, origin: string) => posted.push({ address, origin });
  runInNewContext(/<script>([\s\S]*?)<\/script>/.exec(next)?.[1] ?? '', { window: { opener: { postMessage } } });
  const callback = Object.fromEntries(new URL(posted[0]?.address ?? '').searchParams);
  return { html: page + next, origins: posted.map(({ origin }) => origin), callback };
}

test.each([
  ['continue', { hasToken: true, isOwnState: true, error: undefined }],
  ['refuse', { hasToken: false, isOwnState: true, error: 'access_denied' }],
  ['wrong-state', { hasToken: true, isOwnState: false, error: undefined }],
  ['no-token', { hasToken: false, isOwnState: true, error: undefined }],
])('social sign-in: %s', async (choice, expected) => {
  const { ask } = await openPortal();
  const start = { redirect_uri: 'brimora://oauth-callback', state: HOSTILE };
  const { body } = await ask('POST', '/api/oauth/initiate/google', start);
  const { callback } = await choose(body.authorization_url, choice);
  const { access_token, state, error } = callback;
  expect({ hasToken: access_token !== undefined, isOwnState: state === HOSTILE, error }).toEqual(expected);
});

test('a foreign page starts no sign-in, and no caller gets markup into the page', async () => {
  const { url } = await openPortal();
  const start = (caller: { Origin?: string }) =>
    fetch(`${url}/api/auth/enterprise-oauth/initiate`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...caller },
      body: JSON.stringify({ domain: 'acme.example', email: `${HOSTILE}@acme.example` }),
    });
  expect((await start({ Origin: 'https://evil.example' })).status).toBe(403);
  const started = await start({});
  const { html, origins } = await choose(JSON.parse(await started.text()).authorization_url, 'continue');
  expect(origins).toEqual([url, url.replace('localhost', '127.0.0.1')]);
  expect(html).not.toContain('<script>alert');
});

test.each([
  ['the-verifier', 200],
  ['another', 400],
])('a code is exchanged with verifier %s: %i, and never twice', async (code_verifier, status) => {
  const { ask } = await openPortal();
  const { body: endpoints } = await ask('GET', '/idp/.well-known/openid-configuration');
  const client = { client_id: 'app', redirect_uri: 'brimora://login' };
  const challenge = { code_challenge: sha256('the-verifier'), code_challenge_method: 'S256' };
  const query = new URLSearchParams({ ...client, ...challenge, response_type: 'code', state: 's' });
  const { callback } = await choose(`${endpoints.authorization_endpoint}?${query.toString()}`, 'continue');

  const body = new URLSearchParams({ ...client, ...callback, grant_type: 'authorization_code', code_verifier });
  const exchange = async () => (await fetch(endpoints.token_endpoint, { method: 'POST', body })).status;
  expect([await exchange(), await exchange()]).toEqual([status, 400]);
});
