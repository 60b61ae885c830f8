import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { conversationQuery } from '@/api/sharedQueries';
import { handleRegenerateWithModel } from '@/chat/branching/regenerate';
import { entryOf, shownMessagesOf, useChatEntries } from '@/chat/state/chatEntries';
import { modelCatalog } from '@/chat/state/portalData';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { loadSecondTab } from '@/testing/openSecondTab';
import type { PortalControl } from '../../../portal/control/createControl.ts';

const CALL = '<internal_tool>{"tool":"generate_image","prompt":"A cat"}</internal_tool>';
const TOOL_EXECUTE = { method: 'POST', path: '/api/media/tool-execute' };
const secondTab = loadSecondTab();

async function openChatThatAsksForPicture(answer: Partial<Parameters<PortalControl['scriptAnswer']>[0]> = {}) {
  const screen = await openChatScreenOnFakeClock();
  screen.control.scriptAnswer({ text: `Here.\n\n${CALL}`, ...answer });
  await screen.visit(screen.b);
  const markedAnswer = () => `Here.\n\n[MEDIA:image:${screen.control.media.readRuns()[0]?.id}]`;
  return { ...screen, markedAnswer, calls: () => screen.control.requests(TOOL_EXECUTE) };
}

/** Every text that the picture's answer shows from now on, in order and without repeats. */
function watchAnswer(conversationId: string): string[] {
  const seen: string[] = [];
  const stop = useChatEntries.subscribe(() => {
    const text = entryOf(conversationId)?.messages[3]?.content;
    if (text && text !== seen.at(-1)) seen.push(text);
  });
  onTestFinished(stop);
  return seen;
}

test.each([
  ['after the call has started', 0],
  ['before the first answer is stored', 3000],
])('a second turn %s, a read and a chat switch lose nothing and start one run', async (_, storeAfterMs) => {
  const { a, b, control, ask, pass, visit, stored, calls, markedAnswer } = await openChatThatAsksForPicture({
    storeAfterMs,
  });
  control.addFault({ ...TOOL_EXECUTE, delayMs: 1500 });
  control.scriptAnswer({ text: 'Second answer', holdAfter: 3 });
  const seen = watchAnswer(b);

  await ask('Draw', 1200);
  await ask('Thanks', 9000);
  void queryClient.refetchQueries(conversationQuery(b));
  await pass(100);
  expect(shownMessagesOf(b).map(({ content }) => content)).toEqual(['b1', 'B1', 'Draw', markedAnswer(), 'Thanks']);

  await visit(a);
  control.releaseAnswers();
  await pass(10_000);
  expect([stored(b).slice(2), entryOf(b)]).toEqual([['Draw', markedAnswer(), 'Thanks', 'Second answer'], undefined]);
  await visit(b);

  const { nodeId, metadata } = control.readMessages(b)[3]!;
  expect(calls()).toMatchObject([{ body: { origin: { conversationId: b, messageNodeId: nodeId } } }]);
  expect(metadata).toMatchObject({ executedInternalTools: [`${b}:${nodeId}:7:media:generate_image`] });
  expect(seen).toEqual([`Here.\n\n${CALL}`, 'Here.\n\n[MEDIA:image:generating]', markedAnswer()]);
});

test('a chat that was left for a question in another one makes the calls of its answer all the same', async () => {
  const { a, b, ask, pass, visit, stored, markedAnswer } = await openChatThatAsksForPicture({ charsPerSecond: 1 });
  await ask('Draw', 1000);
  await visit(a);
  await ask('Meanwhile');
  await pass(130_000);
  expect(stored(b)[3]).toBe(markedAnswer());
});

test('a picture whose save was refused outlasts a read, and a regenerated answer neither takes it over nor makes another', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { b, control, ask, pass, rows, calls, markedAnswer } = await openChatThatAsksForPicture();
  control.switchOn('dialog-put-500', 1);
  await ask('Draw', 5000);
  void queryClient.refetchQueries(conversationQuery(b));
  await pass(100);
  expect([rows()[3], control.readMessages(b)[3]?.content]).toEqual([markedAnswer(), `Here.\n\n${CALL}`]);

  control.scriptAnswer({ text: `Again.\n\n${CALL}`, storeAfterMs: 2000 });
  const seen = watchAnswer(b);
  void handleRegenerateWithModel(shownMessagesOf(b)[3]!, modelCatalog()[0]!);
  await pass(10_000);
  expect([seen.at(-1), calls().length]).toEqual([`Again.\n\n${CALL}`, 1]);
});

test('after a reload, a failed message below the picture can be sent again at once', async () => {
  const { b, control, ask, pass, restart, errorLine } = await openChatThatAsksForPicture();
  await ask('Draw', 5000);
  await restart(b);
  await pass(1000);
  control.switchOn('chat-500');
  await ask('Thanks');
  expect(errorLine()).toEqual({ error: 'The model is unavailable', canRetry: true });
});

test('after a reload, a regenerated answer shows although it asks for the same picture again', async () => {
  const { b, control, ask, pass, restart, rows } = await openChatThatAsksForPicture();
  await ask('Draw', 8000);
  control.scriptAnswer({ text: `Here.\n\n${CALL}`, storeAfterMs: 3000 });
  void handleRegenerateWithModel(shownMessagesOf(b)[3]!, modelCatalog()[0]!);
  await pass(1500);
  await restart(b);
  await pass(10_000);
  expect(rows()[3]).toBe(`Here.\n\n${CALL}`);
});

test('the end of the session drops the remaining calls and the save', async () => {
  const { b, control, ask, pass, calls } = await openChatThatAsksForPicture({ text: CALL + CALL });
  control.addFault({ ...TOOL_EXECUTE, delayMs: 5000 });
  await ask('Draw', 3000);
  await runSessionEndCleanups();
  await pass(20_000);
  expect([calls().length, control.requests({ method: 'PUT' }), entryOf(b)]).toEqual([1, [], undefined]);
});

test.each([500, 3000])(
  'two tabs with the same chat show the picture, and start it once (second one after %i ms)',
  async (ms) => {
    const screen = await openChatThatAsksForPicture({ charsPerSecond: 80, storeAfterMs: 2500 });
    const { b, control, ask, pass, rows, calls, markedAnswer } = screen;
    control.addFault({ ...TOOL_EXECUTE, delayMs: 300 });
    await ask('Draw', ms);
    const otherTab = (await secondTab).mountChatScreen(control, screen);
    otherTab.switchTo(b);
    await pass(20_000);
    expect([rows()[3], otherTab.rows()[3], calls().length]).toEqual([markedAnswer(), markedAnswer(), 1]);
  },
);

describe('the calls of an answer that came while the app was closed', () => {
  test('are made when the chat is read again, and those that were started are not repeated', async () => {
    const { b, control, ask, pass, restart, stored, calls } = await openChatThatAsksForPicture({
      text: CALL + CALL + CALL,
    });
    control.addFault({ ...TOOL_EXECUTE, status: 429, times: 1 }, { ...TOOL_EXECUTE, delayMs: 5000, times: 1 });
    await ask('Draw', 3000);
    await restart(b);
    await pass(10_000);
    expect(stored(b)[3]?.split('\n\n')).toEqual([
      expect.stringContaining('Unable to start'),
      expect.stringContaining('may have started'),
      expect.stringContaining('[MEDIA:image:'),
    ]);
    await restart(b);
    await pass(10_000);
    expect(calls()).toHaveLength(3);
  });

  test('are not repeated when only their results were not stored yet', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const { b, control, ask, pass, restart, stored, calls, markedAnswer } = await openChatThatAsksForPicture();
    control.switchOn('dialog-put-500', 1);
    await ask('Draw', 3000);
    await restart(b);
    await pass(10_000);
    expect([stored(b)[3], calls().length]).toEqual([markedAnswer(), 1]);
  });

  test('are made although an earlier answer to the question has failed', async () => {
    const { b, control, ask, pass, restart, retry, rows, markedAnswer } = await openChatThatAsksForPicture({
      text: 'Let me',
      error: 'Overloaded',
    });
    control.scriptAnswer({ text: `Here.\n\n${CALL}`, charsPerSecond: 40 });
    await ask('Draw', 12_000);
    void retry();
    await pass(900);
    await restart(b);
    await pass(10_000);
    expect(rows()[3]).toBe(markedAnswer());
  });

  test('are left to the device that asked, whose results show once they are stored', async () => {
    const { b, control, ask, pass, restart, rows, calls } = await openChatThatAsksForPicture({ charsPerSecond: 40 });
    await ask('Draw', 500);
    fakeKeyValueStore.entries.clear();
    await restart(b);
    await pass(4000);
    expect([rows()[3], entryOf(b)?.mediaWorkCount]).toEqual([`Here.\n\n${CALL}`, 1]);

    const stored = control.readConversation(b)!;
    control.putConversation(JSON.parse(JSON.stringify(stored).replace(/<internal_tool>.*?<.internal_tool>/, 'Drawn')));
    await pass(20_000);
    expect([rows()[3], entryOf(b)?.mediaWorkCount, calls()]).toEqual(['Here.\n\nDrawn', 0, []]);
  });
});
