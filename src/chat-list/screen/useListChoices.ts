import { useEffect, useState } from 'react';
import {
  loadChatListLastTab,
  loadChatListSortPreference,
  loadChatListViewMode,
  loadFoldersTabSortPreferences,
  saveChatListLastTab,
  saveChatListSortPreference,
  saveChatListViewMode,
  saveFoldersTabSortPreferences,
  type ChatListTab,
  type FoldersTabSorts,
} from '@/chat-list/chatListPreferences';
import { normalizeChatListViewMode, type ChatListViewMode } from '@/core/conversations/list/chatsTab';
import type { ChatListSort } from '@/core/conversations/types';
import { logWarning } from '@/platform/log';

type Choices = {
  sortByTab: Record<'recents' | 'chats', ChatListSort>;
  foldersSortPrefs: FoldersTabSorts;
  viewMode: ChatListViewMode;
};

const DEFAULT_CHOICES: Choices = {
  sortByTab: { recents: 'date-desc', chats: 'date-desc' },
  foldersSortPrefs: { folderSort: 'date-desc', chatSort: 'date-desc' },
  viewMode: 'by-type',
};

const warn = (error: unknown) => logWarning('useListChoices', 'the device store failed', error);

async function loadChoices(): Promise<Choices> {
  const [recents, chats, foldersSortPrefs, viewMode] = await Promise.all([
    loadChatListSortPreference('recents'),
    loadChatListSortPreference('chats'),
    loadFoldersTabSortPreferences(),
    loadChatListViewMode(),
  ]);
  return { sortByTab: { recents, chats }, foldersSortPrefs, viewMode };
}

/** The list's tab, sorts and view. A choice that the device can't store still holds while the screen is open. */
export function useListChoices() {
  const [activeTab, showTab] = useState<ChatListTab>('recents');
  const [choices, setChoices] = useState(DEFAULT_CHOICES);

  useEffect(() => {
    loadChatListLastTab().then(showTab, warn);
    loadChoices().then(setChoices, warn);
  }, []);

  const setActiveTab = (tab: ChatListTab) => {
    showTab(tab);
    saveChatListLastTab(tab).catch(warn);
  };

  const handleFilterConfirm = (sort: ChatListSort, view: ChatListViewMode, foldersSortPrefs?: FoldersTabSorts) => {
    if (activeTab === 'folders') {
      if (!foldersSortPrefs) return;
      setChoices({ ...choices, foldersSortPrefs });
      saveFoldersTabSortPreferences(foldersSortPrefs).catch(warn);
      return;
    }
    const viewMode = activeTab === 'chats' ? normalizeChatListViewMode(view) : choices.viewMode;
    setChoices({ ...choices, viewMode, sortByTab: { ...choices.sortByTab, [activeTab]: sort } });
    saveChatListSortPreference(activeTab, sort).catch(warn);
    if (activeTab === 'chats') saveChatListViewMode(viewMode).catch(warn);
  };

  const sortBy = activeTab === 'folders' ? choices.foldersSortPrefs.folderSort : choices.sortByTab[activeTab];
  return { ...choices, activeTab, sortBy, setActiveTab, handleFilterConfirm };
}
