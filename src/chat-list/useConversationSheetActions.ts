import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import { isConversationPinned } from '@/core/conversations/list/pins';
import type { Conversation, PinnedItem } from '@/core/conversations/types';
import type { TextKey } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { useAction } from '@/ui/useAction';
import { useStableCallback } from '@/ui/useStableCallback';
import { deleteChat, pinChat, renameChat } from './menu/conversationActions';
import { formatActionError } from './menu/formatActionError';
import { useConversationMenus } from './menu/useConversationMenus';

export type ActiveConversationSheet = {
  type: Exclude<ConversationMenuActionKey, 'pin' | 'unpin'>;
  conversation: Conversation;
};

/** `whatFailed` names the change once its list has gone. `sheet` is the one that waits for it. */
export type ListChange = { save: () => Promise<void>; whatFailed: TextKey; sheet?: object };

const GENERIC_ERROR = 'common.chatList.errors.generic';

type Options = { conversations: readonly Conversation[]; pinnedItems: readonly PinnedItem[]; includeMove?: boolean };

/** The menus of a list's rows, the one sheet they open, and the requests behind pin, rename and delete. */
export function useConversationSheetActions({ conversations, pinnedItems, includeMove = true }: Options) {
  const { t } = useTranslation();
  const cache = useQueryClient();
  const menus = useConversationMenus(includeMove);
  const [activeSheet, setActiveSheet] = useState<ActiveConversationSheet | null>(null);
  // These overlap, since a second pin can be chosen while the first is still saving.
  const acting = useAction(({ save }: ListChange) => save(), GENERIC_ERROR, {
    overlaps: true,
    whatFailed: ({ whatFailed }) => whatFailed,
  });

  async function pin(id: string, pinned: boolean): Promise<void> {
    await pinChat(cache, id, pinned).catch((failure: unknown) => {
      throw new Error(formatActionError(failure, t(GENERIC_ERROR)));
    });
  }

  // Stable, so that a change of one conversation doesn't render every row again.
  const handleMenuAction = useStableCallback((key: ConversationMenuActionKey, id: string) => {
    const conversation = conversations.find((row) => row.id === id);
    if (!conversation) return;
    acting.clearError();
    if (key === 'pin' || key === 'unpin') {
      acting.run({ save: () => pin(id, key === 'pin'), whatFailed: 'common.frame.missed.chat' });
    } else {
      setActiveSheet({ type: key, conversation });
    }
  });

  const submitSheet = (type: 'rename' | 'delete', request: (id: string) => Promise<void>) => {
    if (activeSheet?.type !== type) return;
    const save = async () => {
      await request(activeSheet.conversation.id);
      // Another sheet may have been opened meanwhile.
      setActiveSheet((current) => (current === activeSheet ? null : current));
    };
    acting.run({
      save,
      whatFailed: `common.frame.missed.${type === 'delete' ? 'chatDeletion' : 'chat'}`,
      sheet: activeSheet,
    });
  };

  /** A sheet also reports its close after its closing animation, when the slot may hold the next one already. */
  const closeSheet = (type: ActiveConversationSheet['type']) => {
    if (activeSheet?.type !== type) return;
    setActiveSheet(null);
    if (type !== 'share' && type !== 'info') acting.clearError();
  };

  return {
    activeSheet,
    setActiveSheet,
    closeSheet,
    actionError: acting.error,
    clearActionError: acting.clearError,
    actionLoading: acting.busy,
    /** While an earlier change is still saving, a sheet already takes letters and taps. */
    sheetLoading: acting.busyWith?.sheet === activeSheet,
    runAction: acting.run,
    getMenuActions: (id: string) => (isConversationPinned(id, pinnedItems) ? menus.pinned : menus.unpinned),
    handleMenuAction,
    handleRename: (title: string) => submitSheet('rename', (id) => renameChat(cache, id, title)),
    handleDelete: () => submitSheet('delete', (id) => deleteChat(cache, id)),
  };
}
