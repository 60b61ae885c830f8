import type { Conversation } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { ShareSheetBody } from './share/ShareSheetBody';

type Props = { visible: boolean; conversation: Conversation | null | undefined; onClose: () => void };

export function ShareChatSheet({ visible, conversation, onClose }: Props) {
  const { t } = useTranslation();
  return (
    <BottomSheetShell
      visible={visible}
      onClose={onClose}
      sizing="snap"
      backdropAccessibilityLabel={t('common.chatList.closeShareBackdrop')}
    >
      <SheetHeader
        mode="root"
        title={t('common.chatList.share.title')}
        onClose={onClose}
        closeAccessibilityLabel={t('common.ui.close')}
      />
      {/* The body holds all state and lives for one opening of one chat: a late link can't land under another title. */}
      {conversation && <ShareSheetBody key={conversation.id} conversation={conversation} />}
    </BottomSheetShell>
  );
}
