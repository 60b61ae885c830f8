import { describe, expect, test, vi } from 'vitest';
import { saveBranchSwitch } from '@/api/storage/conversations';
import { handleSelectModel } from '@/chat/choices/handleSelectModel';
import { shownMessagesOf } from '@/chat/state/chatEntries';
import { screenState } from '@/chat/state/screenState';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import type { MentionItem } from '@/core/mentions/types';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { loadComposerDraft } from '@/state/drafts/composerDrafts';
import { useAppStore } from '@/state/useAppStore';
import { eventually, openChatScreen, openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { handleCancelEdit, handleEditUserMessage } from './editMode';
import { handleRegenerate } from './regenerate';
import { handleBranchChange } from './switchBranch';

const A = ['a1', 'A1', 'a2', 'A2'];

let clockMs = 0;

/** Switches a second after the previous switch, since quicker ones are ignored. */
function showAnswerVersion(questionId: string, branchIndex: number): Promise<void> {
  const state = { totalBranches: 2, currentIndex: 1, branchType: 'assistant' } as const;
  const clock = vi.spyOn(performance, 'now').mockReturnValue((clockMs += 1000));
  const switching = handleBranchChange({ state, branchType: 'assistant', ownerNodeId: questionId }, branchIndex);
  clock.mockRestore();
  return switching;
}

async function openA() {
  const screen = await openChatScreen();
  await screen.open(screen.a);
  const messageAt = (index: number) => shownMessagesOf(screen.a)[index]!;
  async function regenerate(index: number) {
    handleRegenerate(messageAt(index));
    handleSelectModel('grok-4.5');
    await eventually(() => expect(screen.isSending()).toBe(false));
  }
  return { ...screen, messageAt, regenerate };
}

describe('an edit', () => {
  test('of the first message is stored only once the preview is confirmed', async () => {
    const { control, a, messageAt, send, answerPreview, expectRows } = await openA();
    useChatSettingsStore.getState().patch(a, { encryptionMode: 'preview' });
    control.scriptAnswer({ text: 'Other' });
    handleEditUserMessage(messageAt(0));
    await send('other');
    await answerPreview(false);
    expect(control.readConversation(a)?.dialog).toHaveLength(1);

    await send('other');
    await answerPreview(true);
    await expectRows(['other', 'Other']);
    expect(control.readConversation(a)?.dialog).toHaveLength(2);
  });

  test('does not send on the personal data that it took out', async () => {
    const { a, messageAt, send, atRest, chatRequests } = await openA();
    await send('Mail kim@example.com');
    await atRest(a);
    handleEditUserMessage(messageAt(4));
    await send('Mail nobody');
    await atRest(a);
    const quotesAddress = chatRequests().map((body) => JSON.stringify(body).includes('kim@example.com'));
    expect(quotesAddress).toEqual([true, false]);
  });

  test.each([0, 2])('of message %i carries its new attachments, without one that was removed', async (index) => {
    const { a, uploads, messageAt, send, atRest, chatRequests } = await openA();
    handleEditUserMessage(messageAt(index));
    const file = (id: string) => ({ file_id: id, metadata: { source: id } });
    uploads.restoreFromFileContents([file('removed'), file('sent')]);
    const sending = send('with a file');
    uploads.remove(uploads.getAttachments()[0]!.id);
    await sending;
    await atRest(a);
    const sent = { files: [{ file_id: 'sent' }], fileContents: [{ file_id: 'sent' }] };
    expect(chatRequests()).toMatchObject([{ messages: [sent] }]);
  });

  test('of a later message is refused as its eleventh version', async () => {
    const { a, visit, ask, chatRequests } = await openChatScreenOnFakeClock();
    await visit(a);
    for (let version = 2; version <= 11; version++) {
      handleEditUserMessage(shownMessagesOf(a)[2]!);
      await ask(`Version ${version}`, 10_000);
    }
    expect([chatRequests().length, screenState().sendError]).toEqual([9, 'Maximum 10 message edits reached.']);
  });

  test('of the first message goes on when only the answer to its PUT was lost', async () => {
    const { control, a, network, visit, ask, rows } = await openChatScreenOnFakeClock();
    control.scriptAnswer({ text: 'Other' });
    network.carry = ({ method, deliver }) => deliver().then((answer) => (method === 'PUT' ? Response.error() : answer));
    await visit(a);
    handleEditUserMessage(shownMessagesOf(a)[0]!);
    await ask('other', 2000);
    expect([rows(), composerText()]).toEqual([['other', 'Other'], '']);
  });

  test("gives the composer's text back, which is also what is kept when the chat is left", async () => {
    const { a, b, messageAt, open } = await openA();
    changeComposerText('Mine');
    handleEditUserMessage(messageAt(0));
    handleEditUserMessage(messageAt(2));
    expect(composerText()).toBe('a2');
    handleCancelEdit();
    expect(composerText()).toBe('Mine');

    handleEditUserMessage(messageAt(2));
    await open(b);
    expect([await loadComposerDraft(a), screenState().editTarget]).toEqual(['Mine', null]);
  });
});

test('a half-finished edit goes on when its message is edited again, and waits while another one is edited', async () => {
  const { messageAt } = await openA();
  changeComposerText('Mine');
  handleEditUserMessage(messageAt(0));
  changeComposerText('a1 rewritten');
  handleEditUserMessage(messageAt(0));
  expect(composerText()).toBe('a1 rewritten');
  handleEditUserMessage(messageAt(2));
  expect(composerText()).toBe('a2');
  handleCancelEdit();
  expect(composerText()).toBe('Mine\n\na1 rewritten');

  // The messages of some chats have empty ids.
  handleEditUserMessage({ ...messageAt(0), nodeId: '' });
  handleEditUserMessage({ ...messageAt(2), nodeId: '' });
  expect(composerText()).toBe('a2');
});

describe('in a chat whose first answer has two versions', () => {
  async function openOtherBranch() {
    const screen = await openA();
    const { control, a, messageAt, regenerate, send, atRest } = screen;
    for (const text of ['Other', 'O2', 'Edited']) control.scriptAnswer({ text });
    await regenerate(1);
    await atRest(a);
    await send('o2');
    await atRest(a);

    const parentNodeId = messageAt(0).nodeId!;
    const stepTo = (branchIndex: number) => showAnswerVersion(parentNodeId, branchIndex);
    return { ...screen, parentNodeId, stepTo };
  }

  test('an edit waits with its text while its message is not shown, and goes out once it is again', async () => {
    const { a, messageAt, stepTo, send, rows, atRest, stored } = await openOtherBranch();
    handleEditUserMessage(messageAt(2));
    await stepTo(0);
    await send('edited');
    expect([rows(), composerText(), screenState().sendError]).toEqual([
      A,
      'edited',
      expect.stringMatching(/another branch/),
    ]);

    await stepTo(1);
    await send('edited');
    await atRest(a);
    expect(stored(a)).toEqual(['a1', 'Other', 'edited', 'Edited']);
  });

  test('an edit does not land under the answer that another device has switched to', async () => {
    const { a, messageAt, parentNodeId, send, atRest, stored } = await openOtherBranch();
    handleEditUserMessage(messageAt(2));
    await saveBranchSwitch(a, { branchIndex: 0, branchType: 'assistant', parentNodeId });
    await send('edited');
    await atRest(a);
    expect([stored(a), composerText()]).toEqual([A, 'edited']);
  });

  test('a send and a regenerate follow the branch that is stored', async () => {
    const { a, messageAt, parentNodeId, send, regenerate, atRest, chatRequests } = await openOtherBranch();
    const switchElsewhere = (branchIndex: number) =>
      saveBranchSwitch(a, { branchIndex, branchType: 'assistant', parentNodeId });
    await switchElsewhere(0);
    await send('next');
    await atRest(a);
    await switchElsewhere(1);
    expect(messageAt(1).content).toBe('A1');
    await regenerate(1);
    await atRest(a);
    expect(chatRequests().slice(2)).toMatchObject([0, 1].map((activeIndex) => ({ activePath: [{ activeIndex }] })));
  });

  test('an edit that is going out keeps its branch and its message, whatever is tapped meanwhile', async () => {
    const { control, a, messageAt, stepTo, send, atRest, stored } = await openOtherBranch();
    control.addFault({ path: '/api/orvane/encrypt', delayMs: 150 });
    handleEditUserMessage(messageAt(2));
    const sending = send('edited');
    handleEditUserMessage(messageAt(0));
    await Promise.all([stepTo(0), sending]);
    await atRest(a);
    expect([stored(a), screenState().editTarget]).toEqual([['a1', 'Other', 'edited', 'Edited'], null]);
  });

  test('a refused edit goes back into the composer when the branch is switched', async () => {
    const { control, a, messageAt, stepTo, send, rows, atRest } = await openOtherBranch();
    control.switchOn('chat-500');
    handleEditUserMessage(messageAt(2));
    await send('edited');
    await atRest(a);
    await stepTo(0);
    await eventually(() => expect([rows(), composerText()]).toEqual([A, 'edited']));
  });
});

test('a regenerate goes out in the privacy mode that another device has chosen meanwhile', async () => {
  const { control, regenerate, chatRequests } = await openA();
  control.patchSettings({ orvaneMode: 'disabled' });
  await regenerate(1);
  await eventually(() => expect(chatRequests()).toMatchObject([{ encryption: false, orvaneMode: 'disabled' }]));
});

test("a regenerate's model answers the next messages too, also after a look into another chat", async () => {
  const { control, a, b, open, atRest, regenerate, send, chatRequests } = await openA();
  control.scriptAnswer({ text: 'Other' });
  await regenerate(3);
  await atRest(a);
  await open(b);
  await open(a);
  await eventually(() => expect(useAppStore.getState().pickedModelId).toBe('grok-4.5'));
  await send('a3');
  await eventually(() => expect(chatRequests()[1]).toMatchObject({ model: { id: 'grok-4.5' } }));
});

test("a regenerate goes out with its question's mentions, which open the knowledge of that turn", async () => {
  const { a, mentions, regenerate, send, atRest, chatRequests } = await openA();
  const note = { id: 'n', namespace: 'knowledgebase', title: 'Fares', icon: '', data: {}, addedAt: '' } as MentionItem;
  mentions.resetMentions([note]);
  await send('What does it cost?');
  await atRest(a);
  await regenerate(5);
  await atRest(a);
  const withNote = { messages: [{ mentions: [{ id: 'n' }] }], effectiveToolChannels: { knowledgebase: true } };
  expect(chatRequests()).toMatchObject([withNote, withNote]);
});

test.each([
  ['after', 5000, 1000],
  ['before', 0, 6000],
])(
  'an answer that has just ended is regenerated by a model that is picked %s it is stored',
  async (_when, pickMs, ms) => {
    const { control, a, visit, ask, pass, rows } = await openChatScreenOnFakeClock();
    for (const text of ['First', 'Second', 'Third']) control.scriptAnswer({ text, storeAfterMs: 3000 });
    await visit(a);
    await ask('a3', 1000);
    for (const text of ['Second', 'Third']) {
      handleRegenerate(shownMessagesOf(a)[5]!);
      await pass(pickMs);
      handleSelectModel('grok-4.5');
      await pass(ms);
      expect(rows()).toEqual([...A, 'a3', text]);
    }
    await pass(5000);
    expect(control.readMessages(a)[4]).toMatchObject({ assistantBranchMetadata: { totalBranches: 3 } });
  },
);

describe('a regenerate of a middle answer', () => {
  test('streams into its place, and a stop marks that answer alone', async () => {
    const { control, a, regenerate, rows, expectRows, atRest } = await openA();
    control.scriptAnswer({ text: 'New one', holdAfter: 3 });
    await regenerate(1);
    await expectRows(['a1', 'New', 'a2', 'A2']);
    chatStreaming.stop();
    expect(rows()).toEqual(['a1', 'New', 'a2', 'A2']);
    await atRest(a);
    expect(rows()).toEqual(['a1', 'New']);
  });

  test('that is refused puts the old answer back, with an error and no retry', async () => {
    const { control, a, regenerate, rows, entry, atRest } = await openA();
    control.switchOn('chat-500');
    await regenerate(1);
    await atRest(a);
    expect([rows(), entry()?.isPending]).toEqual([A, false]);
    expect(entry()?.failure).toEqual({ error: 'The model is unavailable' });
  });
});

test('a branch switch waits for an answer that is stored late, and ends in its own chat', async () => {
  const { control, a, b, messageAt, regenerate, open, rows, stored } = await openA();
  control.switchOn('answer-stored-late');
  control.scriptAnswer({ text: 'A2' });
  await regenerate(3);
  await eventually(() => expect(chatStreaming.isStreamingActiveConversation(a)).toBe(false));

  const switching = showAnswerVersion(messageAt(2).nodeId!, 0);
  await open(b);
  await switching;

  expect([rows(), stored(a)]).toEqual([['b1', 'B1'], A]);
  expect(control.readMessages(a)[2]).toMatchObject({
    activeAssistantBranchIndex: 0,
    assistantBranchMetadata: { totalBranches: 2 },
  });
});
