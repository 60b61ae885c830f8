import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { multiDialogIndexQuery, useSettings } from '@/api/sharedQueries';
import { useVisibleConversations } from '@/chat-list/useVisibleConversations';
import { groupChatsForChatsTab } from '@/core/conversations/list/chatsTab';
import { normalizeDialogFolders } from '@/core/conversations/list/folders';
import { groupChatsForFoldersTab } from '@/core/conversations/list/foldersTab';
import { buildRecentsTabData } from '@/core/conversations/list/recentsTab';
import { mapPinnedItemsForList } from '@/core/conversations/list/storedPins';
import { useAppStore } from '@/state/useAppStore';
import type { useListChoices } from './useListChoices';

const NONE: never[] = [];

/** What the list reads from the portal, grouped for the tab that is shown. The other tabs' groups hold no chats. */
export function useListData({ activeTab, sortByTab, foldersSortPrefs }: ReturnType<typeof useListChoices>) {
  const activeConversationId = useAppStore((store) => store.activeConversationId);
  const { conversations, index, active } = useVisibleConversations(activeConversationId);
  const settings = useSettings();
  const listsMultiDialogs = activeTab !== 'folders';
  const multiDialogIndex = useQuery({ ...multiDialogIndexQuery, enabled: listsMultiDialogs });
  const multiDialogs = multiDialogIndex.data ?? NONE;

  const { dialogFolders, pinnedItems: storedPins } = settings.data ?? {};
  const folders = useMemo(() => normalizeDialogFolders(dialogFolders), [dialogFolders]);
  const pinnedItems = useMemo(() => mapPinnedItemsForList(storedPins), [storedPins]);

  const forRecents = activeTab === 'recents' ? conversations : NONE;
  const forFolders = activeTab === 'folders' ? conversations : NONE;
  const forChats = activeTab === 'chats' ? conversations : NONE;
  const recentsData = useMemo(
    () => buildRecentsTabData({ conversations: forRecents, multiDialogs, sort: sortByTab.recents }),
    [forRecents, multiDialogs, sortByTab.recents],
  );
  const foldersData = useMemo(
    () => groupChatsForFoldersTab(forFolders, folders, foldersSortPrefs),
    [forFolders, folders, foldersSortPrefs],
  );
  const chatsTabData = useMemo(
    () => groupChatsForChatsTab({ conversations: forChats, multiDialogs, pinnedItems, sort: sortByTab.chats }),
    [forChats, multiDialogs, pinnedItems, sortByTab.chats],
  );

  const reads = [index, settings];
  return {
    activeConversationId,
    visibleConversations: conversations,
    multiDialogs,
    folders,
    pinnedItems,
    recentsData,
    foldersData,
    chatsTabData,
    isLoading: reads.some((read) => read.isLoading),
    /** False while rows are still being read that will come in between the others. */
    isComplete: !multiDialogIndex.isLoading,
    isRefreshing: reads.some((read) => read.isRefetching),
    /** Set while a read has failed and nothing of it is cached. An empty text or a count would then be wrong. */
    loadError: reads.find((read) => read.error && !read.data)?.error ?? null,
    refetch: () =>
      Promise.all(
        [
          ...reads,
          ...(listsMultiDialogs ? [multiDialogIndex] : []),
          // The open chat's copy wins over its row, and would keep the name and folder that another device has changed.
          ...(activeConversationId ? [active] : []),
        ].map((read) => read.refetch()),
      ),
  };
}
