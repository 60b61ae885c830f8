import type { Conversation } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { ConfirmDialog } from '@/ui/feedback/ConfirmDialog';

type Props = {
  visible: boolean;
  conversation: Conversation | null | undefined;
  error?: string | null;
  loading?: boolean;
  onClose: () => void;
  onConfirm: () => void;
};

export function DeleteChatConfirmSheet({ conversation, onClose, ...dialog }: Props) {
  const { t } = useTranslation();
  return (
    <ConfirmDialog
      {...dialog}
      destructive
      title={t('common.chatList.delete.title')}
      message={t('common.chatList.delete.body', { title: conversation?.title || t('navigation.chat') })}
      confirmLabel={t('common.chatList.actions.delete')}
      cancelLabel={t('common.back')}
      onCancel={onClose}
    />
  );
}
