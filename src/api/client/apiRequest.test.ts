import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { resetAuthLoopBreaker, subscribeSessionEvents } from '@/api/session/forceLogout';
import { renewSessionSignal } from '@/api/session/sessionSignal';
import { deleteSession, loadTokens, saveInstanceDomain, saveSession } from '@/api/session/tokenStore';
import { jsonAnswer, scriptPortal, type SentRequest } from '@/testing/scriptedPortal';
import { ApiError } from './ApiError';
import { apiRequest, sendJson } from './apiRequest';
import { buildApiUrl } from './baseUrl';
import { addNetworkStatusListener } from './networkStatus';
import { startWork } from './startWork';

const REFRESH_PATH = '/api/auth/keycloak-token-refresh';
const RENEWED = { access_token: 'renewed', refresh_token: 'renewed-refresh' };

const bearerOf = ({ headers }: SentRequest) => headers.get('Authorization');
const expiredAnswer = () => jsonAnswer({ error: 'Expired' }, 401, { 'X-Session-Expired': '1' });

function signIn(user: string, expiresIn = 300) {
  const tokens = { access_token: user, refresh_token: `${user}-refresh`, expires_in: expiresIn };
  return saveSession({ instanceDomain: `${user}.example`, clientId: null, tokens });
}

function collect<Event>(subscribe: (listener: (event: Event) => void) => () => void): Event[] {
  const events: Event[] = [];
  onTestFinished(subscribe((event) => events.push(event)));
  return events;
}

beforeEach(async () => {
  resetAuthLoopBreaker();
  await signIn('ada');
});

test("sends JSON to the session's portal with its token, and leaves a form's content type to the platform", async () => {
  const sent = scriptPortal(() => jsonAnswer({ ok: true }));
  await expect(sendJson('POST', '/api/x?y=1', { a: 1 })).resolves.toEqual({ ok: true });
  await apiRequest('/api/x', { method: 'POST', body: new FormData(), headers: { Accept: 'a/b' }, skipAuth: true });

  expect(sent[0]?.url).toBe('https://ada.example/api/x?y=1');
  expect(sent.map(({ headers }) => Object.fromEntries(headers))).toEqual([
    { accept: 'application/json', authorization: 'Bearer ada', 'content-type': 'application/json' },
    { accept: 'a/b' },
  ]);
});

test.each([
  [null, 'x', 'https://portal.example/x'],
  [' HTTP://acme.example// ', '/x', 'HTTP://acme.example/x'],
  ['acme.example', 'HTTPS://cdn.example/x', 'HTTPS://cdn.example/x'],
])('with the stored portal %j, %s is at %s', async (domain, path, address) => {
  await saveInstanceDomain(domain);
  expect(await buildApiUrl(path)).toBe(address);
});

test('an empty answer gives undefined, and one that is not JSON fails without being an ApiError', async () => {
  const answers = [new Response(null, { status: 204 }), new Response(''), new Response('<html>')];
  scriptPortal(() => answers.shift()!);
  expect(await apiRequest('/x')).toBeUndefined();
  expect(await apiRequest('/x')).toBeUndefined();
  await expect(apiRequest('/x')).rejects.toBeInstanceOf(SyntaxError);
});

test('a 401 is repeated once with a new token; both sends are reported, the refresh is not', async () => {
  const reports = collect(addNetworkStatusListener);
  const sent = scriptPortal(({ path }) =>
    path === REFRESH_PATH ? jsonAnswer(RENEWED) : jsonAnswer({ error: 'No' }, 401),
  );

  const error = await apiRequest('/x').catch((thrown: unknown) => thrown);

  expect(error).toBeInstanceOf(ApiError);
  expect(error).toMatchObject({ message: 'No', status: 401, payload: { error: 'No' }, sessionExpired: false });
  expect(sent.map(bearerOf)).toEqual(['Bearer ada', null, 'Bearer renewed']);
  expect(reports).toEqual([{ type: 'success' }, { type: 'success' }]);
});

test.each([
  [502, 502],
  [404, 401],
])('a refresh answered %i makes the request fail with %i, and the session stays', async (refreshStatus, status) => {
  scriptPortal(({ path }) => jsonAnswer({ error: 'Unauthorized' }, path === REFRESH_PATH ? refreshStatus : 401));
  const failure = { name: 'ApiError', status };
  await expect(apiRequest('/x')).rejects.toMatchObject(failure);
  // Not a `LostResponseError`, which would say that the work may have begun.
  await expect(startWork('/x', {}, 60_000)).rejects.toMatchObject(failure);
  expect((await loadTokens())?.accessToken).toBe('ada');
});

test('a lost network is reported and passed on, whatever a listener throws; a cancellation is not reported', async () => {
  onTestFinished(
    addNetworkStatusListener(() => {
      throw new Error('broken listener');
    }),
  );
  const reports = collect(addNetworkStatusListener);
  const lost = new TypeError('Network request failed');
  scriptPortal(() => Promise.reject(lost));

  await expect(apiRequest('/x')).rejects.toBe(lost);
  await expect(apiRequest('/x', { skipAuth: true, signal: AbortSignal.abort() })).rejects.toThrow();
  expect(reports).toEqual([{ type: 'failure', error: lost }]);
});

test('startWork sends nothing while the portal is out of reach, and does not say that the work may have begun', async () => {
  const lost = new TypeError('Failed to fetch');
  let isDown = false;
  const sent = scriptPortal(() => (isDown ? Promise.reject(lost) : jsonAnswer({})));
  const work = () => startWork('/x', {}, 60_000);
  await work();
  isDown = true;
  await expect(work()).rejects.toMatchObject({ name: 'LostResponseError' });
  await expect(work()).rejects.toBe(lost);
  isDown = false;
  await work();

  isDown = true;
  vi.stubGlobal('navigator', { onLine: false });
  onTestFinished(() => void vi.unstubAllGlobals());
  await expect(work()).rejects.toBe(lost);
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(3);
});

test("a phone's cancelled request is not reported either, though its error looks like a lost network", async () => {
  const reports = collect(addNetworkStatusListener);
  const controller = new AbortController();
  vi.stubGlobal('fetch', async () => {
    controller.abort();
    throw new Error('fetch failed: Fetch request has been canceled');
  });
  onTestFinished(() => void vi.unstubAllGlobals());

  await expect(apiRequest('/x', { signal: controller.signal })).rejects.toThrow('canceled');
  expect(reports).toEqual([]);
});

test('a cancelled request does not wait for a refresh that hangs', async () => {
  await signIn('ada', 30);
  const sent = scriptPortal(() => new Promise(() => {}));
  const controller = new AbortController();
  const request = apiRequest('/x', { signal: controller.signal });
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  controller.abort();
  await expect(request).rejects.toMatchObject({ name: 'AbortError' });
});

test.each([
  { refreshStatus: 503, events: 1 },
  { refreshStatus: 200, events: 1 },
  { refreshStatus: 401, events: 2 },
])('the expiry header ends the session (refresh answers $refreshStatus)', async ({ refreshStatus, events }) => {
  const logouts = collect(subscribeSessionEvents);
  scriptPortal(({ path }) => (path === REFRESH_PATH ? jsonAnswer(RENEWED, refreshStatus) : expiredAnswer()));
  await expect(apiRequest('/x')).rejects.toMatchObject({ sessionExpired: true });
  expect(await loadTokens()).toBeNull();
  expect(logouts).toHaveLength(events);
});

describe('an answer that arrives after somebody else has signed in', () => {
  test.each([
    ['signed in', () => signIn('ada')],
    ['before any sign-in', () => deleteSession().then(renewSessionSignal)],
  ])('to a request made %s is not repeated and leaves the new session alone', async (_, start) => {
    await start();
    const logouts = collect(subscribeSessionEvents);
    const sent = scriptPortal(async () => {
      await signIn('bob');
      return expiredAnswer();
    });

    await expect(sendJson('POST', '/x', { private: true })).rejects.toMatchObject({ sessionExpired: true });

    expect(sent).toHaveLength(1);
    expect(logouts).toEqual([]);
    expect((await loadTokens())?.accessToken).toBe('bob');
  });

  test("to the refresh ahead of a request doesn't send the new token to the former portal", async () => {
    await signIn('ada', 30);
    const sent = scriptPortal(async ({ path }) => {
      if (path === REFRESH_PATH) await signIn('bob');
      return jsonAnswer(RENEWED);
    });
    await apiRequest('/x');
    expect(sent.map(bearerOf)).toEqual([null, null]);
  });
});
