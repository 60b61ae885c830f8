import { useRef } from 'react';
import { DraggableChatRowWrapper } from '@/chat-list/drag/DraggableChatRowWrapper';
import { ChatRow } from '@/chat-list/rows/ChatRow';
import { MultiModelChatRow } from '@/chat-list/rows/MultiModelChatRow';
import type { ChatListController } from '@/chat-list/useChatListController';
import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import type { ChatTabRow, EntryRow } from '@/core/conversations/list/tabRows';
import type { PopupMenuOpener } from '@/ui/menu/PopupMenu';
import { useStableCallback } from '@/ui/useStableCallback';

type Props<Row> = { row: Row; controller: ChatListController; draggable?: boolean };

/** A chat or a multi-model dialog, wired to the controller as it is on every tab. */
export function EntryRowView({ row, ...props }: Props<EntryRow>) {
  if (row.kind === 'chat') return <WiredChatRow row={row} {...props} />;
  return (
    <MultiModelChatRow
      multiDialog={row.multiDialog}
      onPress={() => props.controller.openMultiDialog(row.multiDialog.id)}
    />
  );
}

function WiredChatRow({ row: { conversation, iconKind, indented }, controller, draggable }: Props<ChatTabRow>) {
  const { id } = conversation;
  const menu = useRef<PopupMenuOpener>(null);
  const open = useStableCallback(() => controller.openChat(id));
  const runMenuAction = useStableCallback((key: ConversationMenuActionKey) => controller.handleMenuAction(key, id));
  const content = (
    <ChatRow
      conversation={conversation}
      iconKind={iconKind}
      indented={indented}
      isActive={id === controller.activeConversationId}
      menuActions={controller.getMenuActions(id)}
      menuOpener={draggable ? menu : undefined}
      onPress={open}
      onMenuAction={runMenuAction}
    />
  );
  if (!draggable) return content;
  return (
    <DraggableChatRowWrapper conversation={conversation} onOpenMenu={() => menu.current?.open()}>
      {content}
    </DraggableChatRowWrapper>
  );
}
