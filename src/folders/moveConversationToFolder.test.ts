import { expect, test } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { conversationsQuery } from '@/api/sharedQueries';
import { fetchConversationIndex } from '@/api/storage/conversationIndex';
import { normalizeFolderId } from '@/core/conversations/folderIds';
import type { Conversation } from '@/core/conversations/types';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { signedInPortal } from '@/testing/signedInPortal';
import { moveConversationToFolder } from './moveConversationToFolder';

const foldersOf = (rows: Conversation[] = []) =>
  Object.fromEntries(rows.map(({ title, folderId }) => [title, normalizeFolderId(folderId)]));

type Move = [chat: 'one' | 'two', folderId: string, outcome: 'stored' | 'refused'];

test.each<[Move, Move, Record<string, string | null>]>([
  [['one', 'a', 'refused'], ['two', 'b', 'stored'], { one: null, two: 'b' }],
  [['one', 'a', 'stored'], ['one', 'b', 'stored'], { one: 'b', two: null }],
  [['one', 'a', 'refused'], ['one', 'b', 'stored'], { one: 'b', two: null }],
  [['one', 'a', 'stored'], ['one', 'b', 'refused'], { one: 'a', two: null }],
])('after the slow move %j and the quick move %j the list equals the portal’s', async (first, second, expected) => {
  const { control } = await signedInPortal({ seed: 'empty' });
  const ids = { one: control.addConversation({ title: 'one' }), two: control.addConversation({ title: 'two' }) };
  await queryClient.fetchQuery(conversationsQuery);
  const patchOf = (chat: Move[0]) => ({ method: 'PATCH', path: `/api/storage?id=${ids[chat]}`, times: 1 });
  control.addFault({ ...patchOf(first[0]), delayMs: 100, ...(first[2] === 'refused' && { status: 500 }) });
  if (second[2] === 'refused') control.addFault({ ...patchOf(second[0]), status: 500 });

  const moves = [first, second].map(([chat, folderId]) => moveConversationToFolder(ids[chat], folderId, []));
  const shown = () => foldersOf(queryClient.getQueryData(conversationsQuery.queryKey));
  expect(shown()[second[0]]).toBe('b');

  const outcomes = (await Promise.allSettled(moves)).map(({ status }) =>
    status === 'rejected' ? 'refused' : 'stored',
  );
  expect(outcomes).toEqual([first[2], second[2]]);
  expect([shown(), foldersOf(await fetchConversationIndex())]).toEqual([expected, expected]);
  expect(useChatSettingsStore.getState().byKey).toEqual({});
});
