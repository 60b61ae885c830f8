import { beforeEach, expect, test, vi } from 'vitest';
import { loadTokens, saveTokenResponse } from '@/api/session/tokenStore';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { openSseConnection } from './openSseConnection';

const signIn = (user: string) => saveTokenResponse({ access_token: user, refresh_token: `${user}-refresh` });

const refused = (status = 401) => jsonAnswer({}, status);
const renewed = () => jsonAnswer({ access_token: 'renewed', refresh_token: 'renewed-refresh' });
const stream = (text: string, headers?: HeadersInit) => new Response(text, { headers });

/** Opens a stream against these answers, given in order, and tells what came of it. */
async function open(answers: (() => Response | Promise<Response>)[]) {
  const waiting = [...answers];
  const sent = scriptPortal(() => waiting.shift()!());
  const events: unknown[] = [];
  const [onAuthError, onError] = [vi.fn<() => void>(), vi.fn<() => void>()];
  const failure = await openSseConnection({
    path: '/events',
    onEvent: ({ data }) => events.push(data),
    onAuthError,
    onError,
  }).catch((error: unknown) => error);

  expect(sent).toHaveLength(answers.length);
  expect(onError).not.toHaveBeenCalled();
  return {
    failure,
    events,
    authErrors: onAuthError.mock.calls.length,
    lastBearer: sent.at(-1)?.headers.get('Authorization'),
    storedToken: (await loadTokens())?.accessToken,
  };
}

beforeEach(async () => {
  await signIn('ada');
});

test('after a 401 the stream opens with the renewed token', async () => {
  expect(await open([refused, renewed, () => stream('data: hello\n\n')])).toMatchObject({
    failure: undefined,
    events: ['hello'],
    authErrors: 0,
    lastBearer: 'Bearer renewed',
  });
});

test.each([
  ['a second 401', [refused, renewed, refused], 'Unauthorized', 'renewed'],
  ['a rejected refresh', [refused, refused], 'Unauthorized', undefined],
  ['the expiry header', [() => stream('data: x\n\n', { 'X-Session-Expired': '1' })], 'Session expired', 'ada'],
  ['an auth-error event', [() => stream('event: auth-error\ndata: {}\n\ndata: x\n\n')], 'Auth error', 'ada'],
])('%s is one authentication failure', async (_, answers, message, storedToken) => {
  const failure = { status: 401, message };
  expect(await open(answers)).toMatchObject({ failure, events: [], authErrors: 1, storedToken });
});

test('a 401 without a refresh token ends the session', async () => {
  await saveTokenResponse({ access_token: 'ada' });
  expect(await open([refused])).toMatchObject({ failure: { status: 401 }, authErrors: 1, storedToken: undefined });
});

test('a refresh that is unavailable leaves the session and may be tried again', async () => {
  expect(await open([refused, () => refused(503)])).toMatchObject({
    failure: { name: 'SseAuthRetryError', status: 503 },
    authErrors: 0,
    storedToken: 'ada',
  });
});

test('a 401 that arrives after somebody else has signed in neither uses nor ends their session', async () => {
  expect(await open([() => signIn('bob').then(() => refused())])).toMatchObject({ authErrors: 0, storedToken: 'bob' });
});
