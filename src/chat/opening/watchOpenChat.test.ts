import { describe, expect, onTestFinished, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { conversationQuery } from '@/api/sharedQueries';
import { handleSelectModel } from '@/chat/choices/handleSelectModel';
import { pickChatModel } from '@/chat/pickChatModel';
import { awaitInitialQueries, modelOfChat } from '@/chat/state/portalData';
import { changeComposerText, composerText } from '@/chat/state/visit';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { loadComposerDraft, saveComposerDraft, withDrafts } from '@/state/drafts/composerDrafts';
import { persistCurrentComposerDraft } from '@/state/drafts/openDraft';
import { loadParkedNewChatDraftId } from '@/state/drafts/parkedNewChatDraftId';
import { useAppStore } from '@/state/useAppStore';
import { eventually, openChatScreen } from '@/testing/openChatScreen';
import { watchOpenChat } from './watchOpenChat';

function selected(): string {
  const { activeConversationId, pickedModelId: picked } = useAppStore.getState();
  return modelOfChat(activeConversationId, { picked }).id;
}
const draftRestored = () => withDrafts(() => Promise.resolve());

describe('a text on the device that arrives late', () => {
  test('goes neither into the next chat nor over typing, and is not erased by a passing visit', async () => {
    const { a, b, switchTo } = await openChatScreen();
    await Promise.all([saveComposerDraft(a, 'Of A'), saveComposerDraft(b, 'Of B')]);
    switchTo(a);
    switchTo(b);
    changeComposerText('Typed');
    expect(await loadComposerDraft(a)).toBe('Of A');
    await loadComposerDraft(b);
    expect(composerText()).toBe('Of B\n\nTyped');
  });

  test('is not erased by a navigation that saves the composer before it has arrived', async () => {
    const { b, switchTo } = await openChatScreen();
    await saveComposerDraft(b, 'Of B');
    changeComposerText('Of the new chat');
    switchTo(b);
    await persistCurrentComposerDraft();
    expect(await loadComposerDraft(b)).toBe('Of B');
  });
});

test('a chat screen that Android takes down after building the next one leaves that one alone', async () => {
  const { send, activeId } = await openChatScreen();
  const stopOld = watchOpenChat();
  onTestFinished(watchOpenChat());
  changeComposerText('Typed');
  stopOld();
  expect(composerText()).toBe('Typed');
  await send('Typed');
  expect(activeId()).not.toBeNull();
});

describe('the new chat', () => {
  test('is parked once however often the app is left, gets its files back, and ends its draft when emptied', async () => {
    const { control, a, uploads, switchTo } = await openChatScreen();
    const drafts = () => control.listConversations().flatMap(({ draft }) => draft ?? []);
    await draftRestored();
    changeComposerText('Idea');
    uploads.restoreFromFileContents([{ file_id: 'f', metadata: { source: 'plan.txt' } }]);
    for (const status of ['inactive', 'background', 'active'] as const) fakeAppState.change(status);

    for (const id of [a, null, a, null]) switchTo(id);
    await draftRestored();
    expect([composerText(), uploads.getAttachments().length]).toEqual(['Idea', 1]);
    await eventually(() =>
      expect(drafts()).toMatchObject([{ prompt_text: 'Idea', file_contents: [{ file_id: 'f' }] }]),
    );

    changeComposerText('');
    uploads.clear();
    switchTo(a);
    await eventually(async () => expect([drafts(), await loadParkedNewChatDraftId()]).toEqual([[], null]));
  });

  test('sends into its parked draft, which is no draft afterwards', async () => {
    const { control, send, activeId, atRest } = await openChatScreen();
    await draftRestored();
    changeComposerText('Idea');
    fakeAppState.change('background');
    fakeAppState.change('active');
    await eventually(async () => expect(await loadParkedNewChatDraftId()).not.toBeNull());
    const draftId = await loadParkedNewChatDraftId();

    await send('Idea');
    await atRest(activeId()!);
    expect([activeId(), composerText()]).toEqual([draftId, '']);
    expect(control.readConversation(draftId!)).not.toHaveProperty('draft');
  });
});

test("opening selects the conversation's model, until the user picks one", async () => {
  const { control, open } = await openChatScreen();
  const id = control.addConversation({ title: 'C', modelId: 'grok-4.5' });
  await open(id);
  expect(selected()).toBe('grok-4.5');
  control.switchOn('dialog-patch-500');
  handleSelectModel('kimi-k3');
  await queryClient.refetchQueries(conversationQuery(id));
  expect(selected()).toBe('kimi-k3');
});

test.each([
  ['the default model', undefined, 'grok-4.5'],
  ['the one that was picked for it', 'kimi-k3', 'kimi-k3'],
])("the new chat's text opens from the list with %s", async (_, picked, expected) => {
  const { control, a, open, switchTo } = await openChatScreen((portal) =>
    portal.patchSettings({ defaultModel: 'grok-4.5' }),
  );
  await awaitInitialQueries(null);
  await draftRestored();
  changeComposerText('Idea');
  if (picked) pickChatModel(picked);
  switchTo(a);
  await eventually(async () => expect(await loadParkedNewChatDraftId()).not.toBeNull());
  await open((await loadParkedNewChatDraftId())!);
  await eventually(() => expect([composerText(), selected()]).toEqual(['Idea', expected]));
  expect(control.listConversations()).toHaveLength(3);
});

test.each(['is answering', 'has just answered'])('returning to a chat that %s selects its model', async (state) => {
  const { control, a, open, send, expectRows, atRest } = await openChatScreen();
  const other = control.addConversation({ title: 'C', modelId: 'grok-4.5' });
  control.scriptAnswer({ text: 'A3', ...(state === 'is answering' && { holdAfter: 2 }) });
  await open(a);
  handleSelectModel('kimi-k3');
  await send('a3');
  await expectRows(['a1', 'A1', 'a2', 'A2', 'a3', 'A3']);
  if (state === 'has just answered') await atRest(a);
  await open(other);
  await open(a);
  expect(selected()).toBe('kimi-k3');

  handleSelectModel('grok-4.5');
  control.releaseAnswers();
  await atRest(a);
  await queryClient.refetchQueries(conversationQuery(a));
  expect(selected()).toBe('grok-4.5');
});

test('the end of the session closes the stream, cancels nothing and saves the text, also when told twice', async () => {
  const { control, a, open, send, expectRows } = await openChatScreen();
  control.scriptAnswer({ text: 'A3 whole', holdAfter: 2 });
  await open(a);
  await send('a3');
  await expectRows(['a1', 'A1', 'a2', 'A2', 'a3', 'A3']);
  changeComposerText('Next');
  await runSessionEndCleanups();
  await runSessionEndCleanups();

  await eventually(() => expect(control.openStreams()).toBe(0));
  expect([control.requests({ method: 'DELETE' }), await loadComposerDraft(a)]).toEqual([[], 'Next']);
});
