import { Readable } from 'node:stream';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import type { ChatSendRequest } from '@/core/chat-turn/requestTypes';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { wait } from '@/platform/wait';
import type { TurnEnd } from './turnTypes';
import { chatStreaming, useChatStreaming } from './useChatStreaming';

type Reply = () => Response | Promise<Response>;
type Endpoint = 'chat' | 'stream' | 'status' | 'cancel';

const event = (type: string, data: unknown) => `event: ${type}\ndata: ${JSON.stringify(data)}\n\n`;
const snapshot = (currentText: string, streamRevision = 1) =>
  event('snapshot', { status: 'streaming', currentText, streamRevision });
const done = (currentText = '') => event('state-update', { status: 'completed', currentText });

const json =
  (body: unknown, status = 200) =>
  () =>
    Response.json(body, { status });
const status = (code: number) => json({ error: `Refused with ${code}` }, code);
const lost: Reply = () => Promise.reject(new TypeError('Network request failed'));
const late = (ms: number, reply: Reply) => () => wait(ms).then(reply);
const stream =
  (pieces: (string | Uint8Array)[], staysOpen = false) =>
  () =>
    new Response(
      new ReadableStream({
        start(controller) {
          for (const piece of pieces) controller.enqueue(typeof piece === 'string' ? Buffer.from(piece) : piece);
          if (!staysOpen) controller.close();
        },
      }),
    );

/** Each endpoint returns its replies in order and repeats the last. */
function serve(script: Partial<Record<Endpoint, Reply[]>>) {
  const replies = { chat: [json({}, 202)], stream: [], status: [status(404)], cancel: [json({})], ...script };
  const seen: Record<Endpoint, string[]> = { chat: [], stream: [], status: [], cancel: [] };
  vi.stubGlobal('fetch', async (url: string, { method }: RequestInit) => {
    const statusCall = method === 'DELETE' ? 'cancel' : 'status';
    const endpoint = url.endsWith('/api/chat') ? 'chat' : url.includes('/sse/') ? 'stream' : statusCall;
    const reply = replies[endpoint][seen[endpoint].length] ?? replies[endpoint].at(-1) ?? lost;
    seen[endpoint].push(new URL(url).search);
    return reply();
  });
  return seen;
}

function send(conversationId = 'a') {
  const heard = { ends: [] as TurnEnd[], completed: [] as string[], cancelled: 0 };
  const request = { conversationId, model: {}, messages: [], prompt: '', temperature: 1 } as unknown as ChatSendRequest;
  void chatStreaming.send({
    ...request,
    onCompleted: (text) => heard.completed.push(text),
    onCancelled: () => (heard.cancelled += 1),
    onEnded: (end) => heard.ends.push(end),
  });
  return heard;
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const shown = useChatStreaming.getState;

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(async () => {
  await runSessionEndCleanups();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('the answer is the same wherever the stream is split, or cut off and reopened', async () => {
  const bytes = Buffer.from(snapshot('Grü') + event('text-delta', { text: 'ße 👋', streamRevision: 2 }) + done());
  for (let cut = 0; cut <= bytes.length; cut += 1) {
    const [head, tail] = [bytes.subarray(0, cut), bytes.subarray(cut)];
    for (const replies of [[stream([head, tail])], [stream([head]), stream([bytes])]]) {
      serve({ stream: replies });
      const turn = send();
      await pass(1100);
      expect(turn, `cut at ${cut}`).toMatchObject({ completed: ['Grüße 👋'], ends: [{ kind: 'completed' }] });
    }
  }
});

const half = stream([snapshot('Half')]);
const polled = json({ status: 'completed', currentText: 'Polled' });
const completed = (text: string, error: string | null = null) => ({ kind: 'completed', text, error });
const tunnel = [lost, lost, lost, lost];

test.each<[string, Parameters<typeof serve>[0], object, number]>([
  ['three early closes', { stream: [half], status: [polled] }, completed('Polled'), 3],
  ['three failures', { stream: [lost], status: [polled] }, completed('Polled'), 3],
  ['a 404 forgives failures', { stream: [lost, lost, status(404), lost], status: [polled] }, completed('Polled'), 6],
  ['thirty 404s', { stream: [status(404)] }, { kind: 'empty' }, 30],
  ['polling finds no turn', { stream: [lost] }, { kind: 'empty' }, 3],
  ['polling fails', { stream: [half], status: [status(500)] }, completed('Half', 'Refused with 500'), 3],
  [
    'only a leftover status',
    { stream: [lost], status: [status(404), json({ status: 'completed' })] },
    { kind: 'failed', error: 'Streaming did not start (stale status)', taken: true },
    3,
  ],
  [
    'an auth error mid-answer',
    { stream: [stream([snapshot('Half'), event('auth-error', {})])] },
    { kind: 'failed', error: 'Session expired. Please sign in again.', taken: true },
    1,
  ],
  [
    'a server error after some text',
    { stream: [stream([snapshot('Half'), event('state-update', { status: 'error', error: 'Overloaded' })])] },
    completed('Half', 'Overloaded'),
    1,
  ],
  [
    "polling passes over another session's text",
    {
      stream: [stream([event('snapshot', { status: 'streaming', currentText: 'Half', streamingSessionId: 'own' })])],
      status: [json({ status: 'completed', currentText: 'Foreign', streamingSessionId: 'other' }), polled],
    },
    completed('Polled'),
    3,
  ],
  [
    'polls fail for half a minute while the answer grows',
    { stream: [half], status: [json({ status: 'streaming', currentText: 'Half' }), status(502), ...tunnel, polled] },
    completed('Polled'),
    3,
  ],
  ['polling loses the turn after some text', { stream: [half] }, { ...completed('Half'), isForgotten: true }, 3],
  [
    'the turn ended and was forgotten while the device slept',
    {
      stream: [
        stream([event('snapshot', { status: 'streaming', currentText: 'Half', streamingSessionId: 'own' })]),
        status(404),
      ],
    },
    { ...completed('Half'), isForgotten: true },
    2,
  ],
  ['a refused request', { chat: [status(400)] }, { kind: 'failed', error: 'Refused with 400', taken: false }, 0],
  [
    'a request that a server failed over',
    { chat: [status(500)] },
    { kind: 'failed', error: 'Refused with 500', taken: false, isUnconfirmed: true },
    0,
  ],
])('how a turn ends: %s', async (_, script, end, connections) => {
  const seen = serve(script);
  const turn = send();
  await pass(60_000);
  expect(turn.ends).toEqual([end]);
  expect(seen.stream).toHaveLength(connections);
  expect(shown().isStreaming).toBe(false);
});

test('a turn that ended while the device slept is over at the first 404, also before its first words', async () => {
  serve({ stream: [status(404)] });
  const turn = send();
  await pass(100);
  vi.setSystemTime(Date.now() + 3_600_000);
  await pass(1000);
  expect(turn.ends).toEqual([{ kind: 'empty' }]);
});

test.each([
  ['from its beginning', [stream([], true)], 10_100],
  ['half way', [stream([snapshot('Ha')], true), stream([], true)], 33_100],
])('an answer whose stream a proxy withholds %s is polled, and the next one sooner', async (_, streams, polledMs) => {
  const growing = (currentText: string) => json({ status: 'streaming', currentText });
  const seen = serve({ stream: streams, status: [growing('Half')] });
  send();
  await pass(polledMs);
  expect([shown().streamedText, seen.stream.length]).toEqual(['Half', streams.length]);

  serve({ stream: [stream([], true)], status: [growing('Next')] });
  send();
  await pass(3100);
  expect(shown().streamedText).toBe('Next');
});

test('an event whose JSON never closes does not swallow the rest of the stream', async () => {
  async function* pieces() {
    yield Buffer.from('event: state-update\ndata: {"status": "streaming", "currentText": "Cut\n\n');
    for (let beat = 0; beat < 4; beat++) yield await wait(20_000).then(() => Buffer.from(': keep-alive\n\n'));
    yield Buffer.from(done('Whole'));
  }
  serve({ stream: [() => new Response(Readable.toWeb(Readable.from(pieces())) as ReadableStream), lost] });
  const turn = send();
  await pass(81_000);
  expect(turn.completed).toEqual(['Whole']);
});

describe('while the app is away', () => {
  test('nothing reconnects; on return the stream reopens at once after the highest revision', async () => {
    const seen = serve({ stream: [stream([snapshot('Half', 5)]), stream([done('Whole')])] });
    const turn = send();
    await pass(100);
    fakeAppState.change('background');
    await pass(10_000);
    expect(seen.stream).toEqual(['']);

    fakeAppState.change('active');
    await pass(1);
    expect([seen.stream, turn.completed]).toEqual([['', '?since_revision=5'], ['Whole']]);
  });

  test('a lost status read ends nothing and is repeated on return', async () => {
    serve({ stream: [stream([snapshot('Half')], true)], status: [lost, polled] });
    const turn = send();
    await pass(100);
    fakeAppState.change('inactive');
    await pass(10_000);
    expect(shown()).toMatchObject({ isStreaming: true, streamedText: 'Half' });

    fakeAppState.change('active');
    await pass(1);
    expect(turn.ends).toEqual([completed('Polled')]);
  });
});

describe('stop', () => {
  test('ends the turn before the server answers, and keeps the text', async () => {
    serve({ stream: [stream([snapshot('Half')], true)], cancel: [late(500, json({}))] });
    const turn = send();
    await pass(100);
    chatStreaming.stop();
    expect(shown()).toMatchObject({ isStreaming: false, streamedText: 'Half' });
    await pass(600);
    expect(turn).toMatchObject({ completed: [], cancelled: 1, ends: [{ kind: 'stopped', text: 'Half' }] });
  });

  test('that overtook the request is sent again once the server knows the turn', async () => {
    const seen = serve({
      chat: [late(500, json({}, 202))],
      cancel: [status(404), json({})],
      stream: [stream([], true)],
    });
    const turn = send();
    chatStreaming.stop();
    await pass(1000);
    expect([seen.cancel.length, turn.cancelled]).toEqual([2, 1]);
  });
});

test('a turn in another conversation replaces the running one without cancelling it', async () => {
  const seen = serve({ stream: [stream([snapshot('A')], true), stream([snapshot('B')], true)] });
  const first = send('a');
  await pass(100);
  send('b');
  await pass(100);
  expect(first.ends).toMatchObject([{ kind: 'replaced', byConversationId: 'b' }]);
  expect(shown()).toMatchObject({ streamingConversationId: 'b', streamedText: 'B' });
  expect(seen.cancel).toEqual([]);
});

test("the session's end drops the turn: no callback, no cancel, no further request", async () => {
  const seen = serve({ stream: [half] });
  const turn = send();
  await pass(100);
  await runSessionEndCleanups();
  await pass(60_000);
  expect([turn.ends, seen.stream.length, seen.cancel, seen.status]).toEqual([[], 1, [], []]);
  expect(shown()).toEqual(useChatStreaming.getInitialState());
});
