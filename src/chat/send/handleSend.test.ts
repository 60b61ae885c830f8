import { QueryObserver } from '@tanstack/react-query';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { conversationQuery, modelsQuery } from '@/api/sharedQueries';
import { changePlugins } from '@/chat-settings/chat/changeChatSettings';
import { loadUnsentRecords } from '@/chat/outbox/unsentRecords';
import { pickChatModel } from '@/chat/pickChatModel';
import { entryOf, lastUnsentOf, shownMessagesOf } from '@/chat/state/chatEntries';
import { awaitInitialQueries } from '@/chat/state/portalData';
import { screenState } from '@/chat/state/screenState';
import { changeComposerText, composerText } from '@/chat/state/visit';
import type { ChatMessage } from '@/core/messages/types';
import { fakeAudio } from '@/platform/audio/audio.fake';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { wait } from '@/platform/wait';
import { togglePlayback } from '@/speech/speechPlayback';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { loadComposerDraft } from '@/state/drafts/composerDrafts';
import { useAppStore } from '@/state/useAppStore';
import { useConversationNavigation as navigation } from '@/state/useConversationNavigation';
import { eventually, openChatScreen, openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { handleRetryLastSend } from './handleRetryLastSend';

vi.mock('expo-router', () => ({ router: { navigate: () => undefined } }));

const SLOW_CHECK = { path: '/api/orvane/encrypt', delayMs: 150 };
const file = (source: string) => ({ file_id: source, metadata: { source } });

test('a plugin that another device has ticked goes along with a message, and one that was just unticked does not', async () => {
  const { control, network, a, visit, ask, chatRequests } = await openChatScreenOnFakeClock();
  const storePlugins = (plugins: string[]) => control.putConversation({ ...control.readConversation(a)!, plugins });
  storePlugins(['x']);
  await visit(a);
  storePlugins(['x', 'y']);
  await ask('One', 20_000);
  expect(chatRequests()).toMatchObject([{ plugins: expect.arrayContaining(['x', 'y']) }]);

  // The first of these saves ends while the chat is being read for the message, the second one later.
  const changes: [saveMs: number, unticked: string, selectedIds: string[]][] = [
    [200, 'y', ['x']],
    [2000, 'x', []],
  ];
  for (const [saveMs, unticked, selectedIds] of changes) {
    network.carry = async ({ method, path, deliver }) => {
      if (method === 'PATCH') await wait(saveMs);
      const answer = await deliver();
      if (method === 'GET' && path.includes(a)) await wait(500);
      return answer;
    };
    void changePlugins(a, { selectionMode: 'manual', selectedIds });
    await ask('Next', 20_000);
    expect(chatRequests().at(-1)).toMatchObject({ plugins: expect.not.arrayContaining([unticked]) });
  }

  // This choice is made after that read, while its branches are still being read.
  network.carry = async ({ path, deliver }) => {
    if (path.includes('raw=true')) {
      await wait(1000);
      void changePlugins(a, { selectionMode: 'manual', selectedIds: ['z'] });
    }
    return deliver();
  };
  await ask('Last', 20_000);
  expect(chatRequests().at(-1)).toMatchObject({ plugins: expect.arrayContaining(['z']) });
  expect(chatRequests()).toHaveLength(4);
});

describe('between the tap and the message going out', () => {
  test('what is added stays in the composer, and what is removed stays out, also in a new chat', async () => {
    const { control, uploads, send, chatRequests, activeId } = await openChatScreen();
    control.addFault(SLOW_CHECK);
    uploads.restoreFromFileContents([file('removed.txt'), file('sent.txt')]);
    const sending = send('Hello');
    uploads.remove(uploads.getAttachments()[0]!.id);
    changeComposerText('Hello and more');
    uploads.showFiles([file('sent.txt'), file('later.txt')]);
    await sending;

    expect(activeId()).not.toBeNull();
    expect(composerText()).toBe('and more');
    expect(uploads.getAttachments().map(({ metadata }) => metadata.filename)).toEqual(['later.txt']);
    await eventually(() =>
      expect(chatRequests()).toMatchObject([{ messages: [{ content: 'Hello', files: [{ filename: 'sent.txt' }] }] }]),
    );
  });

  test.each(['the new chat', 'a conversation'])(
    'a file leaves %s with its message, also after a look into another chat',
    async (chat) => {
      const { control, a, b, uploads, visit, ask, pass } = await openChatScreenOnFakeClock();
      control.addFault({ ...SLOW_CHECK, delayMs: 5000 });
      await visit(chat === 'the new chat' ? null : a);
      uploads.restoreFromFileContents([file('sent.txt')]);
      await ask('Hello');
      await visit(b);
      await visit(chat === 'the new chat' ? null : a);
      expect(uploads.getAttachments()).toHaveLength(1);
      await pass(10_000);
      expect([composerText(), uploads.getAttachments()]).toEqual(['', []]);
    },
  );

  test('a new chat that is left is sent without coming back, and leaves no draft', async () => {
    const { control, b, send, open, rows, activeId, chatRequests } = await openChatScreen();
    control.addFault(SLOW_CHECK);
    const sending = send('Hello');
    await open(b);
    changeComposerText('Hello from B');
    await sending;

    await eventually(() => expect(chatRequests()).toHaveLength(1));
    expect([activeId(), rows(), composerText()]).toEqual([b, ['b1', 'B1'], 'Hello from B']);
    expect(await loadComposerDraft('__draft__')).toBe('');
    expect(control.listConversations().map(({ draft }) => draft)).toEqual([undefined, undefined, undefined]);
  });

  test('the end of the session sends nothing and keeps the text', async () => {
    const { control, a, send, open, chatRequests } = await openChatScreen();
    await open(a);
    control.addFault(SLOW_CHECK);
    const sending = send('Hello');
    await runSessionEndCleanups();
    await sending;
    expect([chatRequests(), entryOf(a), await loadComposerDraft(a)]).toEqual([[], undefined, 'Hello']);
  });
});

test('a send into a chat that is still loading goes behind its messages', async () => {
  const { control, a, send, switchTo, rows } = await openChatScreen();
  control.scriptAnswer({ text: 'A3', holdAfter: 0 });
  switchTo(a);
  await send('a3');
  expect(rows()).toEqual(['a1', 'A1', 'a2', 'A2', 'a3', '']);
});

test("a send into a chat that is still loading uses that chat's model, not the last one's", async () => {
  const { control, send, switchTo, chatRequests } = await openChatScreen();
  pickChatModel('kimi-k3');
  switchTo(control.addConversation({ title: 'C', modelId: 'grok-4.5' }));
  await send('Hello');
  await eventually(() => expect(chatRequests()).toMatchObject([{ model: { id: 'grok-4.5' } }]));
});

test('a message into a chat that cannot be read goes out only once the user has picked a model', async () => {
  const { control, send, switchTo, chatRequests } = await openChatScreen((portal) =>
    portal.setPublicConfig({ defaultModel: 'grok-4.5', orvane: { enabled: false } }),
  );
  const id = control.addConversation({ title: 'C', modelId: 'gemma-4-26b-a4b' });
  control.addFault({ method: 'GET', path: '/api/storage?type=dialog', status: 502 });
  switchTo(id);
  await send('Hello');
  expect([screenState().sendError, composerText()]).toEqual(['Could not load the conversation', 'Hello']);
  pickChatModel('kimi-k3');
  await send('Hello');
  await eventually(() => expect(chatRequests()).toMatchObject([{ model: { id: 'kimi-k3' } }]));
});

test('a send is refused while its chat cannot be read, and the error goes once it has been read', async () => {
  const { control, a, send, switchTo } = await openChatScreen();
  control.addFault({ method: 'GET', path: '/api/storage?type=dialog', status: 502 });
  switchTo(a);
  await send('Hello');
  expect(screenState().sendError).toBe('Could not load the conversation');
  control.clearFaults();
  await queryClient.refetchQueries(conversationQuery(a));
  expect([screenState().sendError, composerText()]).toEqual([null, 'Hello']);
});

test('a picked model outlives a look into another chat and a reload, until a message has used it', async () => {
  const { control, a, b, visit, restart, ask, chatRequests } = await openChatScreenOnFakeClock();
  for (let answer = 0; answer < 2; answer++) control.scriptAnswer({ text: 'Yes' });
  await visit(a);
  pickChatModel('grok-4.5');
  await visit(b);
  await restart(a);
  await ask('With the picked one');
  expect(chatRequests()).toMatchObject([{ model: { id: 'grok-4.5' } }]);
  expect([...fakeKeyValueStore.entries.keys()].filter((key) => key.includes('pickedModel'))).toEqual([]);
});

test('a new chat keeps its picked model while its first message waits in the preview', async () => {
  const { b, switchTo, send, answerPreview } = await openChatScreen((portal) =>
    portal.patchSettings({ orvaneMode: 'preview' }),
  );
  pickChatModel('kimi-k3');
  await send('Hello');
  switchTo(b);
  await navigation().openNewChat();
  await answerPreview(false);
  expect(useAppStore.getState().pickedModelId).toBe('kimi-k3');
  switchTo(b);
  await navigation().openNewChat();
  expect(useAppStore.getState().pickedModelId).toBe('');
});

test('a message to a named model is refused while the list of models fails, and one to Auto goes out', async () => {
  const { send, chatRequests } = await openChatScreen((portal) => {
    portal.patchSettings({ defaultModel: 'grok-4.5' });
    portal.addFault({ path: '/api/models', status: 500 });
  });
  await send('Hello');
  expect([screenState().sendError, composerText(), chatRequests()]).toEqual(['Could not load the models', 'Hello', []]);
  pickChatModel('auto');
  await send('Hello');
  await eventually(() => expect(chatRequests()).toMatchObject([{ model: { id: 'auto' } }]));
});

test('a message to a named model reads a list that came back empty again', async () => {
  const { send, chatRequests } = await openChatScreen((portal) => {
    portal.patchSettings({ defaultModel: 'grok-4.5' });
    portal.addFault({ path: '/api/models', body: [], times: 1 });
  });
  await awaitInitialQueries(null);
  await send('Hello');
  await eventually(() => expect(chatRequests()).toMatchObject([{ model: { id: 'grok-4.5' } }]));
});

describe('"Retry send"', () => {
  const sentTo = (requests: unknown[]) =>
    requests.map((request) => {
      const { model, messages } = request as { model: { id: string }; messages: ChatMessage[] };
      return [model.id, messages[0]?.metadata?.modelId];
    });

  test.each([
    ['the model that the message was for', undefined, 'grok-4.5'],
    ['the model that was picked since then', 'kimi-k3', 'kimi-k3'],
  ])('goes to %s, also after a reload', async (_, picked, expected) => {
    const { control, a, visit, ask, restart, retry, pass, chatRequests } = await openChatScreenOnFakeClock();
    control.addFault({ path: '/api/chat', status: 500, times: 2 });
    await visit(a);
    pickChatModel('grok-4.5');
    await ask('a3', 1000);
    if (picked) pickChatModel(picked);
    void retry();
    await pass(1000);
    await restart(a);
    await pass(10_000);
    void retry();
    await pass(1000);
    expect(sentTo(chatRequests())).toEqual([
      ['grok-4.5', 'grok-4.5'],
      [expected, expected],
      [expected, expected],
    ]);
  });

  test.each([
    ['the request', { path: '/api/chat', status: 400, times: 1 }, undefined],
    ['its stream', undefined, 'The model is disabled'],
  ])('goes to Auto after the portal has refused in %s a model that it disabled', async (_, fault, error) => {
    const { control, a, visit, ask, retry, pass, chatRequests } = await openChatScreenOnFakeClock();
    onTestFinished(new QueryObserver(queryClient, modelsQuery).subscribe(() => undefined));
    await visit(a);
    pickChatModel('kimi-k3');
    if (fault) control.addFault(fault);
    else control.scriptAnswer({ text: '', error });
    control.addFault({ path: '/api/models', body: [{ id: 'kimi-k3', enabled: false }] });
    await ask('a3', 10_000);
    void retry();
    await pass(1000);
    expect(sentTo(chatRequests()).map(([modelId]) => modelId)).toEqual(['kimi-k3', 'auto']);
  });

  test('goes out in the privacy mode that another device has chosen meanwhile', async () => {
    const { control, a, visit, ask, retry, pass, chatRequests } = await openChatScreenOnFakeClock();
    control.scriptAnswer({ text: 'Half', error: 'Overloaded' });
    await visit(a);
    await ask('a3', 10_000);
    control.patchSettings({ orvaneMode: 'disabled' });
    void retry();
    await pass(1000);
    expect(chatRequests()).toMatchObject([{ encryption: true }, { encryption: false }]);
  });

  test('ends the speech of the half answer that it replaces', async () => {
    const { control, a, visit, ask, retry, pass } = await openChatScreenOnFakeClock();
    control.scriptAnswer({ text: 'Half', error: 'Overloaded' });
    await visit(a);
    await ask('a3', 10_000);
    void togglePlayback(shownMessagesOf(a).at(-1)!, 0, () => undefined);
    await pass(1000);
    expect(fakeAudio.sounding()).toBeDefined();
    void retry();
    await pass(1000);
    expect(fakeAudio.sounding()).toBeUndefined();
  });

  test('leaves the chat on the picked model, also when storage goes on naming the first one', async () => {
    const { control, a, visit, ask, restart, retry, pass, chatRequests } = await openChatScreenOnFakeClock();
    for (const answer of [{ text: 'Half', error: 'Overloaded' }, { text: 'A3' }, { text: 'A4' }]) {
      control.scriptAnswer(answer);
    }
    await visit(a);
    await ask('a3', 10_000);
    pickChatModel('kimi-k3');
    void retry();
    await pass(10_000);
    await restart(a);
    await pass(1000);
    await ask('a4', 1000);
    expect(sentTo(chatRequests()).map(([modelId]) => modelId)).toEqual(['auto', 'kimi-k3', 'kimi-k3']);
  });
});

test('settings that cannot be read leave the tools off, settings without a choice leave them on', async () => {
  const { control, send, answerPreview, chatRequests, activeId, atRest } = await openChatScreen((portal) =>
    portal.addFault({ method: 'GET', path: '/api/storage?type=settings', status: 500 }),
  );
  await send('Hello');
  await answerPreview(true);
  await atRest(activeId()!);
  control.clearFaults();
  await send('Again');
  await eventually(() =>
    expect(chatRequests()).toMatchObject([{ toolsPolicy: 'none', plugins: [] }, { toolsPolicy: 'normal' }]),
  );
});

test.each([
  ['the new conversation', 'POST', 0],
  ['the read before the request', 'GET', 1],
])('when %s gets no answer, the next message can be sent after 30 s', async (_, method, requestCount) => {
  const { control, send, isSending, chatRequests } = await openChatScreen();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  const request = { method, path: '/api/storage?type=dialog' };
  control.addFault({ ...request, delayMs: 600_000, times: 1 });
  void send('Hello');
  await eventually(() => expect(control.requests(request)).not.toEqual([]));
  vi.advanceTimersByTime(30_000);
  await eventually(() => expect([isSending(), chatRequests().length]).toEqual([false, requestCount]));
});

test('a check that hangs in one chat keeps no other from sending, and its preview opens only there', async () => {
  const { control, a, b, visit, ask, preview, pass, stored } = await openChatScreenOnFakeClock();
  control.addFault({ path: '/api/orvane/encrypt', delayMs: 20_000, times: 1 });
  control.scriptAnswer({ text: 'B2' });
  await visit(a);
  useChatSettingsStore.getState().patch(a, { encryptionMode: 'preview' });
  await ask('a3');
  await visit(b);
  await ask('b2', 30_000);
  expect([stored(b), preview()]).toEqual([['b1', 'B1', 'b2', 'B2'], undefined]);
  await visit(a);
  await pass(100);
  expect([preview()?.checkFailed, composerText()]).toEqual([false, 'a3']);
});

test('a conversation that cannot be created leaves the text where it is', async () => {
  const { control, send, isSending, activeId } = await openChatScreen();
  control.switchOn('dialog-create-no-id');
  await send('Hello');
  expect([activeId(), composerText()]).toEqual([null, 'Hello']);
  expect([screenState().sendError, isSending()]).toEqual([expect.stringContaining('conversation id'), false]);
});

describe('a message that the server did not take', () => {
  test('stays in its own chat with its retry, and has a record on the device until it is taken', async () => {
    const { control, a, b, send, open, entry, rows, expectRows, atRest, stored } = await openChatScreen();
    control.switchOn('chat-500');
    control.scriptAnswer({ text: 'A3' });
    await open(a);
    await send('a3');
    await atRest(a);
    await open(b);
    await handleRetryLastSend();
    expect(rows()).toEqual(['b1', 'B1']);

    expect(await loadUnsentRecords()).toMatchObject([
      { state: 'unconfirmed', args: { userMessage: { content: 'a3' } } },
    ]);
    await open(a);
    expect([rows().at(-1), lastUnsentOf(entry())?.error, composerText()]).toEqual([
      'a3',
      'The model is unavailable',
      '',
    ]);

    await Promise.all([handleRetryLastSend(), handleRetryLastSend()]);
    await expectRows(['a1', 'A1', 'a2', 'A2', 'a3', 'A3']);
    await atRest(a);
    expect([stored(a), lastUnsentOf(entry()), await loadUnsentRecords()]).toEqual([rows(), undefined, []]);
  });

  test('goes back into the composer when another message takes its place', async () => {
    const { control, a, uploads, send, open, rows, atRest } = await openChatScreen();
    control.switchOn('chat-500');
    control.scriptAnswer({ text: 'A4', holdAfter: 0 });
    await open(a);
    uploads.restoreFromFileContents([file('plan.txt')]);
    await send('a3');
    await atRest(a);
    await send('a4');
    expect(rows()).toEqual(['a1', 'A1', 'a2', 'A2', 'a4', '']);
    await eventually(() => expect([composerText(), uploads.getAttachments().length]).toEqual(['a3', 1]));
  });

  test('returns to the new chat, before what was typed since, when the session ended in its empty chat', async () => {
    const { control, ask, restart, pass } = await openChatScreenOnFakeClock();
    control.addFault({ path: '/api/chat', status: 500, delayMs: 100 });
    await ask('First', 50);
    changeComposerText('Second');
    await runSessionEndCleanups();
    await restart(null);
    await pass(8000);
    expect([await loadComposerDraft('__draft__'), await loadUnsentRecords()]).toEqual(['First\n\nSecond', []]);
  });

  test.each(['after', 'before'])('returns to the new chat when its empty chat is left %s the failure', async (when) => {
    const { control, uploads, send, switchTo, activeId, atRest } = await openChatScreen();
    control.addFault({ path: '/api/chat', status: 500, delayMs: 100 });
    pickChatModel('kimi-k3');
    await send('First');
    const shell = activeId()!;
    changeComposerText('Second');
    uploads.restoreFromFileContents([file('second.txt')]);
    if (when === 'after') await atRest(shell);
    switchTo(null);
    await eventually(() => expect([composerText(), uploads.getAttachments().length]).toEqual(['First\n\nSecond', 1]));
    expect([entryOf(shell), useAppStore.getState().pickedModelId]).toEqual([undefined, 'kimi-k3']);
  });
});
