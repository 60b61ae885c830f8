import type { ChatListViewMode } from '@/core/conversations/list/chatsTab';
import type { ChatListSort } from '@/core/conversations/types';
import { deviceKeyPrefixes, deviceKeys, type DeviceKey } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

// What the chat list remembers on this device. A failure of the store reaches the caller.

export type ChatListTab = 'recents' | 'folders' | 'chats';
export type FoldersTabSorts = { folderSort: ChatListSort; chatSort: ChatListSort };

const TABS: readonly ChatListTab[] = ['recents', 'folders', 'chats'];
const SORTS: readonly ChatListSort[] = ['date-desc', 'date-asc', 'name-asc', 'name-desc'];
const DEFAULT_SORT: ChatListSort = 'date-desc';

function sortKey(list: ChatListTab | 'folders.folder' | 'folders.chat'): DeviceKey {
  return `${deviceKeyPrefixes.chatListSort}${list}`;
}

async function readSort(key: DeviceKey): Promise<ChatListSort | undefined> {
  const stored = await keyValueStore.get(key);
  return SORTS.find((sort) => sort === stored);
}

async function migrateLegacySortPreference(): Promise<ChatListSort | undefined> {
  const sort = await readSort(deviceKeys.chatListLegacySort);
  if (!sort) return undefined;
  // The tabs load their sorts side by side, so the old one stays until each has its own.
  await Promise.all(TABS.map((tab) => saveChatListSortPreference(tab, sort)));
  await keyValueStore.remove(deviceKeys.chatListLegacySort);
  return sort;
}

export async function loadChatListSortPreference(tab: ChatListTab): Promise<ChatListSort> {
  const key = sortKey(tab);
  // Read again: another tab may have finished its migration during the first read.
  return (await readSort(key)) ?? (await migrateLegacySortPreference()) ?? (await readSort(key)) ?? DEFAULT_SORT;
}

export function saveChatListSortPreference(tab: ChatListTab, sort: ChatListSort): Promise<void> {
  return keyValueStore.set(sortKey(tab), sort);
}

export async function loadFoldersTabSortPreferences(): Promise<FoldersTabSorts> {
  const [folderSort, chatSort] = await Promise.all([
    readSort(sortKey('folders.folder')),
    readSort(sortKey('folders.chat')),
  ]);
  if (folderSort && chatSort) return { folderSort, chatSort };

  const fallback = await loadChatListSortPreference('folders');
  const sorts = { folderSort: folderSort ?? fallback, chatSort: chatSort ?? fallback };
  await saveFoldersTabSortPreferences(sorts);
  return sorts;
}

export async function saveFoldersTabSortPreferences({ folderSort, chatSort }: FoldersTabSorts): Promise<void> {
  await Promise.all([
    keyValueStore.set(sortKey('folders.folder'), folderSort),
    keyValueStore.set(sortKey('folders.chat'), chatSort),
  ]);
}

export async function loadChatListViewMode(): Promise<ChatListViewMode> {
  const stored = await keyValueStore.get(deviceKeys.chatListViewMode);
  // "merged" is the older name.
  return stored === 'mixed' || stored === 'merged' ? 'mixed' : 'by-type';
}

export function saveChatListViewMode(mode: ChatListViewMode): Promise<void> {
  return keyValueStore.set(deviceKeys.chatListViewMode, mode);
}

export async function loadChatListLastTab(): Promise<ChatListTab> {
  const stored = await keyValueStore.get(deviceKeys.chatListLastTab);
  return TABS.find((tab) => tab === stored) ?? 'recents';
}

export function saveChatListLastTab(tab: ChatListTab): Promise<void> {
  return keyValueStore.set(deviceKeys.chatListLastTab, tab);
}

export function loadChatListSortPreferenceLegacy(): Promise<ChatListSort> {
  return loadChatListSortPreference('chats');
}

export function saveChatListSortPreferenceLegacy(sort: ChatListSort): Promise<void> {
  return saveChatListSortPreference('chats', sort);
}
