import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { pickChatModel } from '@/chat/pickChatModel';
import { openSheet, resetScreenState } from '@/chat/state/screenState';
import { changeComposerText } from '@/chat/state/visit';
import { draftFingerprint } from '@/core/drafts/draftContent';
import { EMPTY_DRAFT } from '@/core/drafts/newestDraft';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { loadLastConversationId, saveLastConversationId } from '@/platform/keyValueStore/lastConversation';
import { wait } from '@/platform/wait';
import { noteChatChoice } from '@/state/chatChoice';
import {
  COMPOSER_DRAFT_NEW_CHAT_KEY,
  loadComposerDraft,
  saveComposerDraft,
  withDrafts,
} from '@/state/drafts/composerDrafts';
import { useAppStore } from '@/state/useAppStore';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { useSessionRestore } from './useSessionRestore';

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const open = (id: string | null) => act(() => useAppStore.getState().setActiveConversationId(id));
const activeId = () => useAppStore.getState().activeConversationId;

const deletedChat = { id: 'deleted', metadata: { retention: { softDeletedAt: '2026-01-15T09:00:00Z' } } };

/** The device remembers "a", the account "b"; the index takes 100 ms. Returns the primary sessions saved so far. */
async function start(lastId: string | null = 'a') {
  let settings: unknown = { restoreLastConversationOnReload: true, selectedConversation: 'b' };
  const sent = stubEndpoints({
    'GET /api/storage?type=settings': () => settings,
    'POST /api/storage?type=settings': (body) => (settings = body),
    'GET /api/storage?type=index': () =>
      wait(100).then(() => [deletedChat, ...['a', 'b', 'c'].map((id) => ({ id, title: id }))]),
    'GET /api/storage?type=dialog&id=unlisted': () => ({ id: 'unlisted', messages: [] }),
  });
  await saveLastConversationId(lastId);
  renderHook(useSessionRestore, {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  });
  await pass(50);
  return () => sent.filter(({ method }) => method === 'POST').map(({ body }) => body);
}

beforeEach(async () => {
  vi.useFakeTimers();
  queryClient.clear();
  resetScreenState();
  await runAccountChangeCleanups();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("the device's last conversation is restored; then the device records each choice, and the account the one that lasts", async () => {
  const saves = await start();
  await pass(100);
  expect(activeId()).toBe('a');

  open('b');
  await pass(700);
  open('c');
  await pass(700);
  expect([await loadLastConversationId(), saves()]).toEqual(['c', []]);
  await pass(200);

  open('unlisted');
  expect(await loadLastConversationId()).toBe('c');
  open(null);
  expect(await loadLastConversationId()).toBeNull();
  open('c');
  await pass(2000);
  expect(saves()).toMatchObject([{ selectedConversation: 'c' }]);
});

test('a deleted chat is not restored, though the index still has it', async () => {
  await start(deletedChat.id);
  await pass(100);
  expect(activeId()).toBe('b');
});

test.each([
  [deletedChat.id, 'Half a question'],
  ['unlisted', ''],
])('what the new chat gets of a text from before the restart in a chat that is %s', async (id, expected) => {
  await saveComposerDraft(id, 'Half a question');
  await start(id);
  noteChatChoice();
  await pass(200);
  expect(await loadComposerDraft(COMPOSER_DRAFT_NEW_CHAT_KEY)).toBe(expected);
});

test.each<[string, () => unknown]>([
  ['typed', () => changeComposerText('Hello')],
  ['asked for a new chat', noteChatChoice],
  ['been in a conversation', () => [open('c'), open(null)]],
  ['picked a model', () => pickChatModel('grok-4.5')],
  ['opened a sheet', () => openSheet('modelPicker')],
])('nothing is restored once the user has %s', async (_name, choose) => {
  await start();
  choose();
  await pass(200);
  expect(activeId()).toBeNull();
});

test.each([
  ['restarted phone', 'listed', 1, null, null],
  ['new tab', 'unlisted', 20, null, null],
  ['new tab', 'listed', 20, null, 'b'],
  ['reloaded tab', 'listed', 20, '', null],
])('which chat a %s opens, with the text of its new chat %s', async (_, place, mostTabs, chatOfTab, shown) => {
  vi.spyOn(browserTabs, 'most', 'get').mockReturnValue(mostTabs);
  const draft = { ...EMPTY_DRAFT, text: 'Half a question' };
  const parked = place === 'listed' ? draftFingerprint(draft) : undefined;
  await withDrafts(({ write }) => write(COMPOSER_DRAFT_NEW_CHAT_KEY, { ...draft, parked }));
  vi.spyOn(browserTabs, 'recallChat').mockReturnValue(chatOfTab);
  await start(null);
  await pass(200);
  expect(activeId()).toBe(shown);
});
