import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { pickChatModel } from '@/chat/pickChatModel';
import { openSheet, resetScreenState } from '@/chat/state/screenState';
import { changeComposerText } from '@/chat/state/visit';
import { loadLastConversationId, saveLastConversationId } from '@/platform/keyValueStore/lastConversation';
import { wait } from '@/platform/wait';
import { noteChatChoice } from '@/state/chatChoice';
import { useAppStore } from '@/state/useAppStore';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { useSessionRestore } from './useSessionRestore';

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const open = (id: string | null) => act(() => useAppStore.getState().setActiveConversationId(id));
const activeId = () => useAppStore.getState().activeConversationId;

/** The device remembers "a", the account "b"; the index takes 100 ms. Returns the primary sessions saved so far. */
async function start() {
  let settings: unknown = { restoreLastConversationOnReload: true, selectedConversation: 'b' };
  const sent = stubEndpoints({
    'GET /api/storage?type=settings': () => settings,
    'POST /api/storage?type=settings': (body) => (settings = body),
    'GET /api/storage?type=index': () => wait(100).then(() => ['a', 'b', 'c'].map((id) => ({ id, title: id }))),
  });
  await saveLastConversationId('a');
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
afterEach(() => void vi.useRealTimers());

test("the device's last conversation is restored; then each choice is recorded, the account's once it settles", async () => {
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
