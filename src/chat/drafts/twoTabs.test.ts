import { expect, test } from 'vitest';
import { handleEditUserMessage } from '@/chat/branching/editMode';
import { handleBranchChange } from '@/chat/branching/switchBranch';
import { shownMessagesOf } from '@/chat/state/chatEntries';
import { screenState } from '@/chat/state/screenState';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { discardEmptyShells, findDiscardableShells } from '@/state/discardEmptyShells';
import { updateDraft } from '@/state/drafts/openDraft';
import { openChatScreenOnFakeClock } from '@/testing/openChatScreen';
import { loadSecondTab } from '@/testing/openSecondTab';

const secondTab = await loadSecondTab();
/** The other tab's functions: after `loadSecondTab`, an import returns its modules. */
const there = {
  ...(await import('@/chat/state/visit')),
  ...(await import('@/chat/branching/switchBranch')),
  ...(await import('@/api/storage/conversations')),
  ...(await import('@/state/forgetDeletedChat')),
};

/** The new chat holds "one", which is also parked. The other tab has a new chat of its own, or opens the draft. */
async function setUp(otherShows: 'a new chat' | 'the draft') {
  const screen = await openChatScreenOnFakeClock();
  const { control, a, b, pass } = screen;
  changeComposerText('one');
  await pass(1000);
  fakeAppState.change('background');
  await pass(1000);
  const drafts = () => control.listConversations().filter(({ draft }) => draft);
  const other = secondTab.mountChatScreen(control, screen);
  other.switchTo(otherShows === 'the draft' ? drafts()[0]!.id : null);
  await pass(1000);
  const questions = () =>
    control
      .listConversations()
      .filter(({ id }) => id !== a && id !== b)
      .flatMap(({ id }) => control.readMessages(id).filter(({ role }) => role === 'user'))
      .map(({ content }) => content);
  return {
    ...screen,
    other,
    questions,
    drafts,
    draftTexts: () => drafts().map(({ draft }) => (draft as { prompt_text: string }).prompt_text),
  };
}

test('another tab that shows the chat follows when a text is rewritten or a file is removed', async () => {
  const { control, pass, visit, uploads, a, ...screen } = await openChatScreenOnFakeClock();
  await visit(a);
  changeComposerText('one');
  uploads.restoreFromFileContents([{ file_id: 'f', metadata: { source: 'a.txt' } }]);
  const other = secondTab.mountChatScreen(control, { a, ...screen });
  other.switchTo(a);
  await pass(1000);
  const shownThere = () => [there.composerText(), other.uploads.getAttachments().length];
  expect(shownThere()).toEqual(['one', 1]);

  changeComposerText('two');
  uploads.remove(uploads.getAttachments()[0]!.id);
  await pass(10);
  expect(shownThere()).toEqual(['two', 0]);
});

test('each tab has a new chat of its own, whose message leaves the other one alone', async () => {
  const { other, pass, questions, draftTexts, a } = await setUp('a new chat');
  expect([composerText(), there.composerText()]).toEqual(['one', '']);
  there.changeComposerText('two');
  await pass(1000);
  other.switchTo(a);
  await pass(20_000);
  other.switchTo(null);
  await pass(1000);
  expect([composerText(), there.composerText()]).toEqual(['one', 'two']);
  expect(draftTexts().sort()).toEqual(['one', 'two']);
  void other.send('two');
  await pass(20_000);
  expect([questions(), draftTexts(), composerText(), there.composerText()]).toEqual([['two'], ['one'], 'one', '']);
});

test('an edit that is sent in one tab ends in the other, which leaves no copy of it', async () => {
  const { control, pass, visit, a, stored, ...screen } = await openChatScreenOnFakeClock();
  await visit(a);
  handleEditUserMessage(shownMessagesOf(a)[2]!);
  const other = secondTab.mountChatScreen(control, { a, ...screen });
  other.switchTo(a);
  await pass(1000);
  expect(there.composerText()).toBe('a2');
  void screen.send('a2 rewritten');
  await pass(20_000);
  expect([stored(a)[2], composerText(), there.composerText()]).toEqual(['a2 rewritten', '', '']);
});

test('an edit goes on while another tab shows another branch, switches to this one and sends a message', async () => {
  const { control, pass, visit, ask, a, stored, ...screen } = await openChatScreenOnFakeClock();
  await visit(a);
  handleEditUserMessage(shownMessagesOf(a)[0]!);
  await ask('other', 20_000);
  const root = { branchType: 'user', isRootLevel: true } as const;
  await there.saveBranchSwitch(a, { ...root, branchIndex: 0, parentNodeId: 'ROOT' });
  const other = secondTab.mountChatScreen(control, { a, ...screen });
  other.switchTo(a);
  await pass(1000);
  expect([screen.rows()[0], other.rows()[0]]).toEqual(['other', 'a1']);

  handleEditUserMessage(shownMessagesOf(a)[0]!);
  changeComposerText('other rewritten');
  await pass(1000);
  const state = { totalBranches: 2, currentIndex: 0, branchType: 'user' } as const;
  void there.handleBranchChange({ ...root, state, ownerNodeId: 'ROOT' }, 1);
  await pass(1000);
  void other.send('next');
  await pass(20_000);
  expect([stored(a)[2], composerText()]).toEqual(['next', 'other rewritten']);

  await ask(composerText(), 20_000);
  expect([stored(a)[0], composerText(), there.composerText()]).toEqual(['other rewritten', '', '']);
});

test('an edit that was left goes on while its message is on another branch, and is an ordinary text once that is deleted', async () => {
  const { control, pass, visit, ask, a, b } = await openChatScreenOnFakeClock();
  await visit(a);
  handleEditUserMessage(shownMessagesOf(a)[0]!);
  await ask('other', 20_000);
  handleEditUserMessage(shownMessagesOf(a)[0]!);
  changeComposerText('rewritten');
  const root = { branchType: 'user', isRootLevel: true, parentNodeId: 'ROOT' } as const;
  const shown = () => [shownMessagesOf(a)[0]?.content, screenState().editTarget?.message.content, composerText()];
  async function comeBack() {
    await visit(b);
    await there.saveBranchSwitch(a, { ...root, branchIndex: 0 });
    await visit(a);
    await pass(1000);
  }
  await comeBack();
  expect(shown()).toEqual(['a1', 'other', 'rewritten']);
  // Another tab writes beside it.
  await updateDraft(a, (draft) => ({ ...draft, text: 'draft' }));
  expect(shown()).toEqual(['a1', 'other', 'rewritten']);
  await comeBack();
  expect(shown()).toEqual(['a1', 'other', 'rewritten']);
  const state = { totalBranches: 2, currentIndex: 0, branchType: 'user' } as const;
  void handleBranchChange({ ...root, state, ownerNodeId: 'ROOT' }, 1);
  await pass(1000);
  expect(shown()).toEqual(['other', 'other', 'rewritten']);

  const stored = control.readConversation(a)!;
  control.putConversation({ ...stored, dialog: stored.dialog.slice(0, 1) });
  await comeBack();
  expect(shown()).toEqual(['a1', undefined, 'draft\n\nrewritten']);
});

test('a message from the new chat leaves no draft of itself, also while another tab has a new chat', async () => {
  const { ask, visit, pass, questions, draftTexts, a } = await setUp('a new chat');
  await ask('one two', 20_000);
  await visit(a);
  await visit(null);
  await pass(20_000);
  expect([questions(), draftTexts(), composerText()]).toEqual([['one two'], [], '']);
});

test.each(['sends', 'deletes'])('the draft that another tab %s leaves no copy in the new chat here', async (action) => {
  const { other, pass, questions, draftTexts, drafts } = await setUp(action === 'sends' ? 'the draft' : 'a new chat');
  const { id } = drafts()[0]!;
  if (action === 'sends') void other.send('one two');
  else void there.deleteConversation(id).then(() => there.forgetDeletedChat(id));
  await pass(20_000);
  fakeAppState.change('active');
  await pass(1000);
  fakeAppState.change('background');
  await pass(20_000);
  expect([questions(), draftTexts(), composerText()]).toEqual([action === 'sends' ? ['one two'] : [], [], '']);
});

test.each(['before', 'after'])(
  'both texts stay when another tab writes in a draft %s this one goes on with it',
  async (order) => {
    const { other, pass, draftTexts, a, visit } = await setUp('the draft');
    async function goOnHere(): Promise<void> {
      changeComposerText('one here');
      await pass(1000);
      await visit(a);
      await pass(20_000);
      discardEmptyShells(await findDiscardableShells(a));
      await pass(1000);
    }
    if (order === 'after') await goOnHere();
    there.changeComposerText('one there');
    await pass(1000);
    if (order === 'before') await goOnHere();
    other.switchTo(a);
    await pass(20_000);
    expect(draftTexts().sort()).toEqual(['one here', 'one there']);
  },
);
