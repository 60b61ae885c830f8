import { describe, expect, test, vi } from 'vitest';
import { reportPortalReachable } from '@/api/client/networkStatus';
import { deleteConversation } from '@/api/storage/conversations';
import { handleRegenerateWithModel } from '@/chat/branching/regenerate';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { shownMessagesOf } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { modelCatalog } from '@/chat/state/portalData';
import { screenState } from '@/chat/state/screenState';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { hang } from '@/testing/unreliableNetwork';

const A = ['a1', 'A1', 'a2', 'A2'];
const HALF = { text: 'Half of it', holdAfter: 4 };
const PICTURE = '<internal_tool>{"tool":"generate_image","prompt":"A cat"}</internal_tool>';
const STATUS = { method: 'GET', path: '/api/streaming-status/*' };

async function openA() {
  const screen = await openChatScreenOnFakeClock();
  await screen.visit(screen.a);
  async function regenerate(index: number, ms: number) {
    void handleRegenerateWithModel(shownMessagesOf(screen.a)[index]!, modelCatalog()[0]!);
    await screen.pass(ms);
  }
  return { ...screen, regenerate, statusReads: () => screen.control.requests(STATUS).length };
}

test.each([
  ['the portal', reportPortalReachable],
  ['the app', () => (['background', 'active'] as const).forEach((status) => fakeAppState.change(status))],
])('an answer waits for the network without an error, and goes on at once when %s comes back', async (_, comeBack) => {
  const { a, b, control, network, ask, pass, visit, rows, errorLine } = await openA();
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  network.setOffline(true);
  control.releaseAnswers();
  await pass(200_000);
  await visit(b);
  await visit(a);
  await pass(40_000);
  expect([rows().at(-1), errorLine()]).toEqual(['Half', undefined]);

  network.setOffline(false);
  comeBack();
  await pass(10);
  expect([rows(), errorLine()]).toEqual([[...A, 'a3', 'Half of it'], undefined]);
});

test('an answer waits without an error also on a line that only stays silent', async () => {
  const { network, control, ask, pass, rows, errorLine } = await openA();
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  network.carry = hang;
  [true, false].forEach(network.setOffline);
  await pass(300_000);
  expect([rows().at(-1), errorLine()]).toEqual(['Half', undefined]);
});

describe('an answer that a failing portal cut off', () => {
  async function cutOff(storeAfterMs = 0, status = 503, body: unknown = { error: 'Busy' }) {
    const screen = await openA();
    screen.control.scriptAnswer({ ...HALF, storeAfterMs });
    await screen.ask('a3', 1000);
    screen.control.addFault({ path: '/api/*', status, body });
    [true, false].forEach(screen.network.setOffline);
    screen.control.releaseAnswers();
    await screen.pass(20_000);
    return screen;
  }

  test('keeps one error line when "Retry send" is tapped meanwhile, and loses it afterwards', async () => {
    const { control, pass, errorLine } = await cutOff();
    await Promise.all([handleRetryLastSend(), pass(10_000)]);
    expect([errorLine(), screenState().sendError]).toEqual([{ error: 'Busy', canRetry: true }, null]);
    control.clearFaults();
    await pass(30_000);
    expect(errorLine()).toBeUndefined();
  });

  test('comes whole once the portal is back, though a proxy answered 404 to everything meanwhile', async () => {
    const { control, pass, rows, errorLine } = await cutOff(0, 404, '404 page not found');
    control.clearFaults();
    await pass(30_000);
    expect([rows().at(-1), errorLine()]).toEqual(['Half of it', undefined]);
  });

  test.each([
    [0, 'Half of it'],
    [60_000, 'Half'],
  ])('is not asked for again by "Retry send", stored %i ms late', async (storeAfterMs, last) => {
    const { control, pass, rows, chatRequests } = await cutOff(storeAfterMs);
    control.clearFaults();
    await Promise.all([handleRetryLastSend(), pass(5000)]);
    expect([rows().at(-1), chatRequests().length]).toEqual([last, 1]);
  });
});

test('an answer that was lost in a restart of the portal can be asked for again as soon as that is known', async () => {
  const { control, network, ask, pass, errorLine, chatRequests } = await openA();
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  control.addFault({ path: '/api/sse/*', status: 404 }, { ...STATUS, status: 404, body: 'Not Found' });
  [true, false].forEach(network.setOffline);
  await pass(45_000);
  expect(errorLine()).toEqual({ error: 'The answer could not be completed.', canRetry: true });
  await Promise.all([handleRetryLastSend(), pass(1000)]);
  expect(chatRequests()).toHaveLength(2);
});

test('a whole answer that storage lacks is offered to be asked for again once it is given up, whatever the clock says', async () => {
  const { control, ask, pass, errorLine } = await openA();
  control.scriptAnswer({ text: 'A3', storeAfterMs: 600_000 });
  await ask('a3', 10_000);
  expect(errorLine()).toMatchObject({ canRetry: false });
  vi.setSystemTime(Date.now() - 3_600_000);
  await pass(70_000);
  expect(errorLine()).toEqual({ error: 'This answer was not saved.', canRetry: true });
});

test('an answer that is stored 9 s late never leaves the screen', async () => {
  const { control, a, ask, pass, rows, errorLine } = await openA();
  control.scriptAnswer({ text: 'A3', storeAfterMs: 9000 });
  await ask('a3', 1000);
  for (let second = 0; second < 15; second++) await pass(1000).then(() => expect(rows()).toEqual([...A, 'a3', 'A3']));
  expect([shownMessagesOf(a).at(-1)?.nodeId, errorLine()]).toEqual([control.readMessages(a)[5]?.nodeId, undefined]);
});

test('one failed status read on opening does not hide a running turn', async () => {
  const { control, a, ask, restart, pass, rows } = await openA();
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  control.addFault({ ...STATUS, status: 503, times: 3 });
  await restart(a);
  await pass(10_000);
  expect([rows(), chatStreaming.isStreamingActiveConversation(a)]).toEqual([[...A, 'a3', 'Half'], true]);
});

test('a stop that never arrived gives way to the stored answer', async () => {
  const { control, network, ask, pass, rows } = await openA();
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  network.setOffline(true);
  chatStreaming.stop();
  control.releaseAnswers();
  await pass(10_000);
  network.setOffline(false);
  await pass(30_000);
  expect(rows()).toEqual([...A, 'a3', 'Half of it']);
});

describe('a question that gets no answer', () => {
  const sse = (data: object) => ({ status: 200, body: `event: snapshot\ndata: ${JSON.stringify(data)}\n\n` });

  async function askInVain(stream: object) {
    const screen = await openA();
    screen.control.scriptAnswer({ text: 'Never', holdAfter: 0 });
    screen.control.addFault({ path: '/api/sse/*', ...stream }, { ...STATUS, status: 404 });
    await screen.ask('a3', 25_000);
    return screen;
  }

  test.each([
    [
      'the stream names only an error code',
      sse({ status: 'error', errorCode: 'X' }),
      'The answer could not be completed.',
    ],
    ['polling meets 404', { status: 503 }, 'No answer arrived.'],
  ])('says so when %s, and is looked for during one minute', async (_name, stream, error) => {
    const { pass, rows, errorLine, statusReads } = await askInVain(stream);
    expect([rows(), errorLine()]).toEqual([[...A, 'a3'], { error, canRetry: true }]);
    const readsAtFirst = statusReads();
    await pass(70_000);
    const readsAtLast = statusReads();
    await pass(600_000);
    expect([readsAtLast > readsAtFirst, statusReads(), errorLine()]).toEqual([
      true,
      readsAtLast,
      { error, canRetry: true },
    ]);
  });

  test('is no longer looked for once its conversation is gone', async () => {
    const { a, pass, statusReads } = await askInVain({ status: 503 });
    await deleteConversation(a);
    await pass(10_000);
    const reads = statusReads();
    await pass(600_000);
    expect(statusReads()).toBe(reads);
  });
});

test('a stream that falls silent is reopened after its last revision, however often, without an error', async () => {
  const { control, network, ask, pass, rows, errorLine } = await openA();
  control.scriptAnswer({ text: 'A3', holdAfter: 0 });
  const opened: string[] = [];
  const snapshot = 'event: snapshot\ndata: {"status":"thinking","streamRevision":7}\n\n';
  network.carry = async ({ path, deliver }) => {
    if (!path.includes('/sse/')) return deliver();
    opened.push(path.split('?')[1] ?? '');
    return new Response(new ReadableStream({ start: (stream) => stream.enqueue(Buffer.from(snapshot)) }));
  };
  await ask('a3', 125_000);
  expect([opened, errorLine()]).toEqual([['', ...Array(4).fill('since_revision=7')], undefined]);
  control.releaseAnswers();
  await pass(30_000);
  expect(rows()).toEqual([...A, 'a3', 'A3']);
});

test('keep-alives keep the stream open while a model thinks for long', async () => {
  const { control, ask } = await openA();
  control.scriptAnswer({ text: 'A3', holdAfter: 0 });
  await ask('a3', 125_000);
  expect(control.requests({ path: '/api/sse/*' })).toEqual([expect.not.objectContaining({ status: 200 })]);
});

test.each([
  ['short', 'a3'],
  ['long', 'a3'.repeat(150_000)],
])('a %s chat request that hangs and is stopped frees the chat after the time limit', async (_, text) => {
  const { network, ask, pass, errorLine, chatRequests } = await openA();
  const { carry } = network;
  network.carry = (exchange) => (exchange.path === '/api/chat' ? hang() : carry(exchange));
  await ask(text);
  chatStreaming.stop();
  await pass(30_000);
  expect(errorLine()).toMatchObject({ canRetry: true });
  network.carry = carry;
  await ask('a4');
  expect(chatRequests()).toHaveLength(1);
});

test('a send right after a regenerate that is stored late goes behind the new answer', async () => {
  const { control, a, regenerate, ask, stored } = await openA();
  control.scriptAnswer({ text: 'Other', storeAfterMs: 3000 });
  control.scriptAnswer({ text: 'A3' });
  await regenerate(3, 1000);
  await ask('a3', 10_000);
  expect(stored(a)).toEqual(['a1', 'A1', 'a2', 'Other', 'a3', 'A3']);
  expect(control.requests({ path: '/api/chat' })[1]?.body.activePath).toMatchObject([{ activeIndex: 1 }]);
});

// Otherwise the late answer would be taken for the new one.
test.each([
  ['a text', 'Second', false],
  ['a text, after a reload,', 'Second', true],
  ['a picture, after a reload,', PICTURE, true],
])('%s is regenerated again only once it is stored', async (_, second, isReloaded) => {
  const { control, a, regenerate, restart, pass, rows, chatRequests } = await openA();
  for (const text of [second, 'Third']) control.scriptAnswer({ text, storeAfterMs: 9000 });
  await regenerate(3, 7900);
  if (isReloaded) await restart(a);
  await pass(100);
  await regenerate(3, 3000);
  expect([chatRequests().length, screenState().sendError]).toEqual([1, expect.stringMatching(/still being saved/)]);
  await regenerate(3, 30_000);
  expect([rows(), screenState().sendError]).toEqual([['a1', 'A1', 'a2', 'Third'], null]);
});

test('a regenerate that failed can be repeated at once', async () => {
  const { control, regenerate, rows } = await openA();
  for (const text of ['Second', 'Third']) control.scriptAnswer({ text });
  await regenerate(3, 3000);
  control.addFault({ method: 'POST', path: '/api/chat', times: 1, status: 500 });
  await regenerate(3, 3000);
  await regenerate(3, 10_000);
  expect(rows()).toEqual(['a1', 'A1', 'a2', 'Third']);
});

test('an answer with a picture can be regenerated as soon as its chat is opened again', async () => {
  const { a, b, control, ask, visit, regenerate, rows } = await openA();
  for (const text of [PICTURE, 'Other']) control.scriptAnswer({ text });
  await ask('a3', 10_000);
  for (const id of [b, a]) await visit(id);
  await regenerate(5, 3000);
  expect(rows().at(-1)).toBe('Other');
});

test('a failed regenerate that is stored late is not mistaken for an earlier version', async () => {
  const { control, regenerate, rows } = await openA();
  control.scriptAnswer({ text: 'Second' });
  control.scriptAnswer({ text: 'Third', error: 'Overloaded', storeAfterMs: 3000 });
  await regenerate(3, 2000);
  await regenerate(3, 20_000);
  expect(rows()).toEqual(['a1', 'A1', 'a2', 'Third']);
});

test.each([
  ['an answer that is stored while it grows stands once', true, false, [...A, 'a3', 'Half']],
  ['a regenerate grows under its question', false, true, ['a1', 'Half', 'a2', 'A2']],
  ['a regenerate that is stored while it grows stands once', true, true, ['a1', 'Half']],
])('after a reload %s', async (_name, isGrowing, isRegenerate, expected) => {
  const { control, a, ask, regenerate, restart, pass, rows, stored } = await openA();
  if (isGrowing) control.switchOn('answer-stored-growing');
  control.scriptAnswer(HALF);
  await (isRegenerate ? regenerate(1, 1000) : ask('a3', 1000));
  await restart(a);
  await pass(1000);
  expect(rows()).toEqual(expected);
  control.releaseAnswers();
  await pass(1000);
  expect([rows(), rows().at(-1)]).toEqual([stored(a), 'Half of it']);
});

test('after a reload, a running answer shows without a second read of the chat', async () => {
  const { control, network, a, ask, restart, pass, rows } = await openA();
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  const { carry } = network;
  let reads = 0;
  network.carry = (exchange) => (exchange.path.includes(`id=${a}`) && ++reads > 1 ? hang() : carry(exchange));
  await restart(a);
  await pass(1000);
  expect(rows()).toEqual([...A, 'a3', 'Half']);
});

test('after a reload, a running answer shows only with its question, also when the portal stores that late', async () => {
  const { control, a, ask, restart, pass, rows, stored } = await openA();
  const before = cachedConversation(a);
  control.scriptAnswer(HALF);
  await ask('a3', 1000);
  control.addFault({ method: 'GET', path: `/api/storage?type=dialog&id=${a}`, body: before });
  control.addFault({ ...STATUS, body: { status: 'streaming', currentText: 'Half', conversationId: a } });
  await restart(a);
  await pass(1000);
  expect(rows()).toEqual(A);
  control.clearFaults();
  await pass(5000);
  expect(rows()).toEqual([...A, 'a3', 'Half']);
  control.releaseAnswers();
  await pass(1000);
  expect([rows(), rows().at(-1)]).toEqual([stored(a), 'Half of it']);
});
