import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { fakeSecureStore } from '@/platform/secureStore/secureStore.fake';
import { jsonAnswer, scriptPortal, type SentRequest } from '@/testing/scriptedPortal';
import { refreshAccessTokenOutcome } from './refreshTokens';
import { clearAuthClientId, deleteSession, loadTokens, saveAuthClientId, saveTokenResponse } from './tokenStore';

const signIn = (user: string) => saveTokenResponse({ access_token: user, refresh_token: `${user}-refresh` });
const storedToken = async () => (await loadTokens())?.accessToken;

beforeEach(async () => {
  await signIn('ada');
});

test.each([
  ['not set', clearAuthClientId, { client_id: 'sjrtewl-dgenzgi-svc' }],
  ['set to none', () => saveAuthClientId(null), {}],
  ['stored', () => saveAuthClientId('acme-app'), { client_id: 'acme-app' }],
])('with the client id %s', async (_, arrange, clientField) => {
  await arrange();
  const sent = scriptPortal(() => jsonAnswer({ access_token: 'new' }));
  await refreshAccessTokenOutcome();
  expect(sent[0]?.body).toEqual({ refresh_token: 'ada-refresh', ...clientField });
  expect(await loadTokens()).toEqual({ accessToken: 'new', tokenType: 'Bearer' });
});

test.each([
  [400, { kind: 'fatal', reason: 'rejected', loggedOut: true }, undefined],
  [403, { kind: 'fatal', reason: 'rejected', loggedOut: true }, undefined],
  [404, { kind: 'transient', reason: 'server', status: 404 }, 'ada'],
  [200, { kind: 'transient', reason: 'server', status: 200 }, 'ada'],
])('an answer %i without a token gives %j', async (status, outcome, tokenLeft) => {
  scriptPortal(() => jsonAnswer({ access_token: '' }, status));
  expect(await refreshAccessTokenOutcome()).toEqual(outcome);
  expect(await storedToken()).toBe(tokenLeft);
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
    fakeSecureStore.entries.set('brimora.mobile.tokens', JSON.stringify(theirs));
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
