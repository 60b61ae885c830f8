import { describe, expect, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationQuery } from '@/api/sharedQueries';
import { handleRetryLastSend } from '@/chat/send/handleRetryLastSend';
import { entryOf, lastUnsentOf, shownMessagesOf } from '@/chat/state/chatEntries';
import { screenState } from '@/chat/state/screenState';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { eventually, openChatScreen } from '@/testing/openChatScreen';

const A = ['a1', 'A1', 'a2', 'A2'];

async function openA() {
  const screen = await openChatScreen();
  await screen.open(screen.a);
  return screen;
}

describe('a completed turn', () => {
  test('whose answer repeats an earlier one stays on the screen until it is stored itself', async () => {
    const { control, a, send, rows, expectRows, atRest } = await openA();
    control.switchOn('answer-stored-late');
    control.scriptAnswer({ text: 'A2' });
    await send('Again');
    await expectRows([...A, 'Again', 'A2']);
    await queryClient.refetchQueries(conversationQuery(a));
    expect(rows()).toEqual([...A, 'Again', 'A2']);
    await atRest(a);
    expect(shownMessagesOf(a).at(-1)?.nodeId).toBe(control.readMessages(a)[5]?.nodeId);
  });

  test('in a chat that was left changes nothing in the open one, and its entry goes', async () => {
    const { control, a, b, send, open, switchTo, rows, expectRows, atRest } = await openA();
    control.scriptAnswer({ text: 'A3 whole', holdAfter: 2 });
    await send('a3');
    await expectRows([...A, 'a3', 'A3']);
    await open(b);
    control.releaseAnswers();
    await atRest(a);
    expect([rows(), entryOf(a)]).toEqual([['b1', 'B1'], undefined]);
    switchTo(a);
    expect(rows()).toEqual([...A, 'a3', 'A3 whole']);
  });

  test('whose check ends after the next message is shown leaves that one alone', async () => {
    const { control, a, send, rows, entry, expectRows, atRest, stored } = await openA();
    control.switchOn('answer-stored-late');
    control.scriptAnswer({ text: 'A3' });
    control.scriptAnswer({ text: 'A4 whole', holdAfter: 2 });
    await send('a3');
    await eventually(() => expect(shownMessagesOf(a).at(-1)?.content).toBe('A3'));
    await send('a4');
    await expectRows([...A, 'a3', 'A3', 'a4', 'A4']);
    expect([rows(), entry()?.isPending]).toEqual([[...A, 'a3', 'A3', 'a4', 'A4'], true]);
    control.releaseAnswers();
    await atRest(a);
    expect(rows()).toEqual(stored(a));
  });

  test('that is stored late is shown although the next message was refused', async () => {
    const { control, a, send, expectRows, atRest } = await openA();
    control.switchOn('answer-stored-late');
    control.scriptAnswer({ text: 'A3' });
    await send('a3');
    await eventually(() => expect(shownMessagesOf(a).at(-1)?.content).toBe('A3'));
    control.switchOn('chat-500');
    await send('a4');
    await atRest(a);
    await expectRows([...A, 'a3', 'A3', 'a4']);
  });

  test('with an error keeps its text and offers a retry, also when that is refused', async () => {
    const { control, a, send, rows, entry, expectRows, atRest } = await openA();
    control.scriptAnswer({ text: 'Half', error: 'Overloaded' });
    await send('a3');
    await atRest(a);
    expect([rows().at(-1), entry()?.failure?.error]).toEqual(['Half', 'Overloaded']);

    control.switchOn('chat-500');
    await handleRetryLastSend();
    await atRest(a);
    await expectRows([...A, 'a3', 'Half']);
    expect(entry()?.failure).toMatchObject({ error: 'The model is unavailable', retry: expect.anything() });
  });
});

test('a turn that fails without text shows the answer that was stored all the same', async () => {
  const { control, a, send, rows, entry, atRest } = await openA();
  control.addFault({ path: '/api/sse/conversation/*', status: 401 });
  control.scriptAnswer({ text: 'A3' });
  await send('a3');
  await eventually(() => expect(entry()?.failure?.retry).toBeDefined());
  await atRest(a);
  expect([rows(), entry()?.failure]).toEqual([[...A, 'a3', 'A3'], undefined]);
});

test('a turn that one in another chat replaced is resumed when its chat opens', async () => {
  const { control, a, b, send, open, expectRows } = await openA();
  control.scriptAnswer({ text: 'A3' });
  control.scriptAnswer({ text: 'A4 whole', holdAfter: 2 });
  control.scriptAnswer({ text: 'B2 whole', holdAfter: 2 });
  await send('a3');
  await eventually(() => expect(shownMessagesOf(a)[5]?.nodeId).toBeDefined());
  await send('a4');
  await expectRows([...A, 'a3', 'A3', 'a4', 'A4']);
  await open(b);
  await send('b2');
  await expectRows(['b1', 'B1', 'b2', 'B2']);

  await open(a);
  await expectRows([...A, 'a3', 'A3', 'a4', 'A4']);
  control.releaseAnswers();
  await expectRows([...A, 'a3', 'A3', 'a4', 'A4 whole']);
  await open(b);
  await expectRows(['b1', 'B1', 'b2', 'B2 whole']);
});

test('a replaced turn that ends unwatched in the open chat shows its answer once that is stored', async () => {
  const { control, a, b, send, open, expectRows } = await openA();
  control.switchOn('answer-stored-late');
  control.addFault({ path: '/api/chat', delayMs: 300, times: 1 });
  control.addFault({ method: 'GET', path: '/api/streaming-status/*', delayMs: 1200 });
  control.scriptAnswer({ text: 'Yes' });
  await send('a3');
  await open(b);
  control.addFault({ path: '/api/chat', status: 500 });
  await send('b2');
  await open(a);
  await expectRows([...A, 'a3', 'Yes']);
});

describe('a stop', () => {
  test('keeps the text at once, and refuses a send until storage has it', async () => {
    const { control, a, send, rows, expectRows, atRest, stored } = await openA();
    control.scriptAnswer({ text: 'Half of it', holdAfter: 4 });
    await send('a3');
    await expectRows([...A, 'a3', 'Half']);
    chatStreaming.stop();
    expect(shownMessagesOf(a).at(-1)).toMatchObject({ content: 'Half', durableStreamingStatus: 'interrupted' });
    await send('a4');
    expect(screenState().sendError).toMatch(/^Reloading conversation after stop/);
    await atRest(a);
    expect([rows(), stored(a), screenState().sendError]).toEqual([[...A, 'a3', 'Half'], rows(), null]);
  });

  test('that never reaches the server keeps question and text; the answer then goes on in one row', async () => {
    const { control, a, send, rows, expectRows, atRest } = await openA();
    control.scriptAnswer({ text: 'Half of it', holdAfter: 4 });
    control.addFault({ method: 'DELETE', path: '/api/streaming-status/*', status: 500 });
    await send('a3');
    await expectRows([...A, 'a3', 'Half']);
    chatStreaming.stop();
    await eventually(() => expect(chatStreaming.isStreamingActiveConversation(a)).toBe(true));
    control.releaseAnswers();
    await atRest(a);
    expect(rows()).toEqual([...A, 'a3', 'Half of it']);
  });

  test('that comes just after the end shows the whole answer once it is stored', async () => {
    const { control, send, expectRows } = await openA();
    control.switchOn('answer-stored-late');
    control.switchOn('stop-404');
    control.scriptAnswer({ text: 'Half of it', holdAfter: 4 });
    await send('a3');
    await expectRows([...A, 'a3', 'Half']);
    chatStreaming.stop();
    control.releaseAnswers();
    await expectRows([...A, 'a3', 'Half of it']);
  });

  test('of a request that then fails leaves the question with its retry', async () => {
    const { control, a, send, rows, entry, atRest } = await openA();
    control.addFault({ path: '/api/chat', status: 500, body: { error: 'Down' }, delayMs: 100 });
    await send('a3');
    chatStreaming.stop();
    await atRest(a);
    expect([rows(), lastUnsentOf(entry())?.error]).toEqual([[...A, 'a3'], 'Down']);
  });
});
