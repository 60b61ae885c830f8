import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useState } from 'react';
import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import { isConversationPinned } from '@/core/conversations/list/pins';
import type { Conversation, PinnedItem } from '@/core/conversations/types';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useSteadyCallback } from '@/ui/useSteadyCallback';
import { deleteChat, pinChat, renameChat } from './menu/conversationActions';
import { formatActionError } from './menu/formatActionError';
import { useConversationMenus } from './menu/useConversationMenus';

export type ActiveConversationSheet = {
  type: Exclude<ConversationMenuActionKey, 'pin' | 'unpin'>;
  conversation: Conversation;
};

type Options = { conversations: readonly Conversation[]; pinnedItems: readonly PinnedItem[]; includeMove?: boolean };

/** The menus of a list's rows, the one sheet they open, and the requests behind pin, rename and delete. */
export function useConversationSheetActions({ conversations, pinnedItems, includeMove = true }: Options) {
  const { t } = useTranslation();
  const cache = useQueryClient();
  const menus = useConversationMenus(includeMove);
  const [activeSheet, setActiveSheet] = useState<ActiveConversationSheet | null>(null);
  const [actionError, setActionError] = useState<string | null>(null);
  // This is a count, since a second pin can be chosen while the first is still saving.
  const [runningActions, setRunningActions] = useState(0);

  /** Busy while the action runs; its failure becomes the action error. */
  const runAction = useCallback(
    async (action: () => Promise<void>, describe = failureText) => {
      setRunningActions((count) => count + 1);
      setActionError(null);
      try {
        await action();
      } catch (error) {
        setActionError(describe(error, t('common.chatList.errors.generic')));
      } finally {
        setRunningActions((count) => count - 1);
      }
    },
    [t],
  );

  // Steady, so that a change of one conversation doesn't render every row again.
  const handleMenuAction = useSteadyCallback((key: ConversationMenuActionKey, id: string) => {
    const conversation = conversations.find((row) => row.id === id);
    if (!conversation) return;
    setActionError(null);
    if (key === 'pin' || key === 'unpin') void runAction(() => pinChat(cache, id, key === 'pin'), formatActionError);
    else setActiveSheet({ type: key, conversation });
  });

  const submitSheet = async (type: ActiveConversationSheet['type'], request: (id: string) => Promise<void>) => {
    if (activeSheet?.type !== type) return;
    await runAction(async () => {
      await request(activeSheet.conversation.id);
      // Another sheet may have been opened meanwhile.
      setActiveSheet((current) => (current === activeSheet ? null : current));
    });
  };

  /** A sheet also reports its close after its closing animation, when the slot may hold the next one already. */
  const closeSheet = (type: ActiveConversationSheet['type']) => {
    if (activeSheet?.type !== type) return;
    setActiveSheet(null);
    if (type !== 'share' && type !== 'info') setActionError(null);
  };

  return {
    activeSheet,
    setActiveSheet,
    closeSheet,
    actionError,
    setActionError,
    actionLoading: runningActions > 0,
    runAction,
    getMenuActions: (id: string) => (isConversationPinned(id, pinnedItems) ? menus.pinned : menus.unpinned),
    handleMenuAction,
    handleRename: (title: string) => submitSheet('rename', (id) => renameChat(cache, id, title)),
    handleDelete: () => submitSheet('delete', (id) => deleteChat(cache, id)),
  };
}
