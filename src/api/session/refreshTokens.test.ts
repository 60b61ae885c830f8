import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { fakeAuthProxy } from '@/platform/authProxy/authProxy.fake';
import type { RememberedSecrets } from '@/platform/browserTabs/browserTabs';
import { fakeBrowserTabs } from '@/platform/browserTabs/browserTabs.fake';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { jsonAnswer, scriptPortal, type SentRequest } from '@/testing/scriptedPortal';
import { refreshAccessTokenOutcome } from './refreshTokens';
import {
  clearAuthClientId,
  deleteSession,
  loadTokens,
  saveAuthClientId,
  saveTokenResponse,
  takeUnstored,
} from './tokenStore';

const TOKENS_KEY = 'brimora.mobile.tokens';
const signIn = (user: string) => saveTokenResponse({ access_token: user, refresh_token: `${user}-refresh` });
const storedToken = async () => (await loadTokens())?.accessToken;

beforeEach(async () => {
  await signIn('ada');
});

test.each([
  ['not set', clearAuthClientId, { client_id: 'sjrtewl-dgenzgi-svc' }],
  ['set to none', () => saveAuthClientId(null), {}],
  ['stored', () => saveAuthClientId('acme-app'), { client_id: 'acme-app' }],
])('what a refresh sends with the client id %s', async (_, arrange, clientField) => {
  await arrange();
  const sent = scriptPortal(() => jsonAnswer({ access_token: 'new' }));
  await refreshAccessTokenOutcome();
  expect(sent[0]?.body).toEqual({ refresh_token: 'ada-refresh', ...clientField });
  expect(await loadTokens()).toEqual({ accessToken: 'new', tokenType: 'Bearer' });
});

test.each([
  [400, { kind: 'fatal', reason: 'rejected', loggedOut: true }, undefined],
  [400, { kind: 'fatal', reason: 'rejected', loggedOut: true }, undefined, '<pre>invalid_grant</pre>'],
  [401, { kind: 'fatal', reason: 'rejected', loggedOut: true }, undefined, '<pre>UnauthorizedError</pre>'],
  [403, { kind: 'fatal', reason: 'rejected', loggedOut: true }, undefined],
  [404, { kind: 'transient', reason: 'server', status: 404 }, 'ada'],
  [200, { kind: 'transient', reason: 'server', status: 200 }, 'ada'],
])('an answer %i without a token gives %j', async (status, outcome, tokenLeft, body = '{"access_token":""}') => {
  scriptPortal(({ method }) => (method === 'GET' ? jsonAnswer({}) : new Response(body, { status })));
  expect(await refreshAccessTokenOutcome()).toEqual(outcome);
  expect(await storedToken()).toBe(tokenLeft);
});

test.each([
  ['a firewall', 403, '<html>Access denied</html>'],
  ['a web server without a portal', 400, '<html>Bad request</html>'],
  ["a company's own proxy", 401, '{}'],
])('the answer of %s in front of the portal is no rejection', async (_, status, body) => {
  fakeAuthProxy.isSignedOut = status === 401;
  scriptPortal(({ method }) => new Response(body, { status: method === 'GET' ? 200 : status }));
  expect(await refreshAccessTokenOutcome()).toMatchObject({ kind: 'transient', reason: 'server' });
  expect(await storedToken()).toBe('ada');
});

test.each([
  ['never comes', () => new Promise<Response>(() => {})],
  ['breaks off', () => new Response(new ReadableStream({ pull: (body) => body.error(new Error('reset')) }))],
])('an answer that %s counts as a lost network, and the next refresh goes out', async (_, firstAnswer) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const sent: SentRequest[] = scriptPortal(() =>
    sent.length === 1 ? firstAnswer() : jsonAnswer({ access_token: 'new' }),
  );

  const outcome = refreshAccessTokenOutcome();
  await vi.advanceTimersByTimeAsync(30_000);

  expect(await outcome).toEqual({ kind: 'transient', reason: 'network' });
  expect(await refreshAccessTokenOutcome()).toMatchObject({ kind: 'refreshed' });
});

describe('on a full device', () => {
  const refreshed = async () => {
    await refreshAccessTokenOutcome();
    return storedToken();
  };

  beforeEach(() => {
    const sent: SentRequest[] = scriptPortal(() =>
      jsonAnswer({ access_token: `new-${sent.length}`, refresh_token: `used ${sent.length}` }),
    );
    fakeSecureStore.before = (operation) => {
      if (operation === 'set') throw new Error('No space left');
    };
  });

  test('the session goes on with the refreshed tokens, and the next ones are stored when there is room', async () => {
    expect([await refreshed(), await refreshed()]).toEqual(['new-1', 'new-2']);
    expect(fakeSecureStore.entries.get(TOKENS_KEY)).toContain('ada');
    fakeSecureStore.before = () => undefined;
    expect([await storedToken(), await refreshed()]).toEqual(['new-2', 'new-3']);
    expect(fakeSecureStore.entries.get(TOKENS_KEY)).toContain('new-3');
  });

  test('another tab takes the refreshed tokens over', async () => {
    await refreshed();
    const [handedOn] = fakeBrowserTabs.announced;
    fakeSecureStore.before = () => undefined;
    await signIn('ada');
    takeUnstored(handedOn as RememberedSecrets);
    expect(await storedToken()).toBe('new-1');
  });

  test.each([
    ['a sign-out', deleteSession, undefined],
    ['a sign-in', () => signIn('bob'), 'bob'],
    ["another tab's refresh", () => void fakeSecureStore.entries.set(TOKENS_KEY, '{"accessToken":"theirs"}'), 'theirs'],
  ])('%s takes the place of tokens that are only in memory', async (_, change, expected) => {
    await refreshed();
    fakeSecureStore.before = () => undefined;
    await change();
    expect(await storedToken()).toBe(expected);
  });
});

test('without a refresh token nothing is called and nobody is logged out', async () => {
  await saveTokenResponse({ access_token: 'ada' });
  const sent = scriptPortal(() => jsonAnswer({}));
  expect(await refreshAccessTokenOutcome()).toEqual({ kind: 'fatal', reason: 'missingRefreshToken', loggedOut: false });
  expect(sent).toEqual([]);
  expect(await storedToken()).toBe('ada');
});

test("a new session neither waits for the former one's refresh nor is ended by its rejection", async () => {
  const former = Promise.withResolvers<Response>();
  const answers = [former.promise, jsonAnswer({ access_token: 'bob-2', refresh_token: 'r' })];
  const sent = scriptPortal(() => answers.shift()!);
  const formerOutcome = refreshAccessTokenOutcome();
  await vi.waitFor(() => expect(sent).toHaveLength(1));

  await signIn('bob');
  expect(await refreshAccessTokenOutcome()).toMatchObject({ kind: 'refreshed' });
  former.resolve(jsonAnswer({}, 401));

  expect(await formerOutcome).toEqual({ kind: 'transient', reason: 'network' });
  expect(await storedToken()).toBe('bob-2');
});

test('a rejection is no logout when another tab has used the token first', async () => {
  const theirs = { accessToken: 'theirs', refreshToken: 'their-refresh', tokenType: 'Bearer' };
  scriptPortal(() => {
    fakeSecureStore.entries.set(TOKENS_KEY, JSON.stringify(theirs));
    return jsonAnswer({}, 401);
  });
  expect(await refreshAccessTokenOutcome()).toEqual({ kind: 'refreshed', tokens: theirs });
});

test.each([1, 2, 3, 4, 5])('a sign-out during store operation %i of a refresh stays a sign-out', async (moment) => {
  scriptPortal(() => jsonAnswer({ access_token: 'new', refresh_token: 'new-refresh' }));
  let operations = 0;
  let signedOut: Promise<void> | undefined;
  fakeSecureStore.before = async () => {
    if (++operations !== moment) return;
    signedOut = deleteSession();
    await new Promise((resolve) => setTimeout(resolve, 5));
  };
  await refreshAccessTokenOutcome();
  await signedOut;
  expect(await loadTokens()).toBeNull();
});
