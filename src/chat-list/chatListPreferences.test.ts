import { expect, it } from 'vitest';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { wait } from '@/platform/wait';
import {
  loadChatListLastTab,
  loadChatListSortPreference,
  loadChatListSortPreferenceLegacy,
  loadChatListViewMode,
  loadFoldersTabSortPreferences,
  saveChatListLastTab,
  saveChatListSortPreferenceLegacy,
  saveChatListViewMode,
} from './chatListPreferences';

const OLD_SORT_KEY = 'mobile.chatList.sort';

it.each([
  ['all loads run side by side', '', ''],
  ['one write is slow', 'set', 'chatList.sort.chats'],
  ['one read is slow', 'get', 'chatList.sort.folders.chat'],
])('gives every tab the old single sort when %s', async (_name, slowOperation, slowKey) => {
  fakeKeyValueStore.entries.set(OLD_SORT_KEY, 'name-asc');
  fakeKeyValueStore.before = (operation, key) =>
    operation === slowOperation && key === slowKey ? wait(20) : undefined;

  const sorts = await Promise.all([
    loadChatListSortPreference('recents'),
    wait(5).then(() => loadChatListSortPreference('chats')),
    loadFoldersTabSortPreferences(),
  ]);

  expect(sorts).toEqual(['name-asc', 'name-asc', { folderSort: 'name-asc', chatSort: 'name-asc' }]);
  expect([...fakeKeyValueStore.entries.values()]).toEqual(Array(5).fill('name-asc'));
  expect(fakeKeyValueStore.entries.has(OLD_SORT_KEY)).toBe(false);
});

it('reads older and invalid values', async () => {
  fakeKeyValueStore.entries
    .set(OLD_SORT_KEY, 'size')
    .set('chatList.sort.folders.folder', 'name-desc')
    .set('mobile.chatList.viewMode', 'merged')
    .set('chatList.lastTab', 'settings');

  expect(await loadFoldersTabSortPreferences()).toEqual({ folderSort: 'name-desc', chatSort: 'date-desc' });
  expect([await loadChatListViewMode(), await loadChatListLastTab()]).toEqual(['mixed', 'recents']);
  expect(fakeKeyValueStore.entries.get(OLD_SORT_KEY)).toBe('size');
});

it("takes the single sort's functions for those of the chats tab", async () => {
  await saveChatListSortPreferenceLegacy('date-asc');
  expect(await Promise.all([loadChatListSortPreferenceLegacy(), loadChatListSortPreference('chats')])).toEqual([
    'date-asc',
    'date-asc',
  ]);
});

it('reads back the view mode and the last tab', async () => {
  await Promise.all([saveChatListViewMode('mixed'), saveChatListLastTab('folders')]);
  expect([await loadChatListViewMode(), await loadChatListLastTab()]).toEqual(['mixed', 'folders']);
});
