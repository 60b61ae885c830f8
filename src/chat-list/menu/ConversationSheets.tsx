import { ConversationStatsModal } from '@/chat-list/ConversationStatsModal';
import { DeleteChatConfirmSheet } from '@/chat-list/DeleteChatConfirmSheet';
import { RenameChatSheet } from '@/chat-list/RenameChatSheet';
import { ShareChatSheet } from '@/chat-list/ShareChatSheet';
import type { ActiveConversationSheet, useConversationSheetActions } from '@/chat-list/useConversationSheetActions';

type Actions = Pick<
  ReturnType<typeof useConversationSheetActions>,
  'closeSheet' | 'actionError' | 'sheetLoading' | 'handleRename' | 'handleDelete'
> & { activeSheet: ActiveConversationSheet | null };

/** The sheets that every conversation menu can open. */
export function ConversationSheets({ actions }: { actions: Actions }) {
  const { activeSheet, closeSheet, actionError, sheetLoading, handleRename, handleDelete } = actions;
  const sheet = (type: ActiveConversationSheet['type']) => ({
    visible: activeSheet?.type === type,
    conversation: activeSheet?.type === type ? activeSheet.conversation : null,
    onClose: () => closeSheet(type),
  });

  return (
    <>
      <ShareChatSheet {...sheet('share')} />
      <ConversationStatsModal {...sheet('info')} />
      <RenameChatSheet {...sheet('rename')} error={actionError} loading={sheetLoading} onSave={handleRename} />
      <DeleteChatConfirmSheet
        {...sheet('delete')}
        error={actionError}
        loading={sheetLoading}
        onConfirm={handleDelete}
      />
    </>
  );
}
