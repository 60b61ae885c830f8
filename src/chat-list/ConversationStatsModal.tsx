import type { Conversation } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { StatsSheetBody } from './stats/StatsSheetBody';

type Props = { visible: boolean; conversation: Conversation | null | undefined; onClose: () => void };

export function ConversationStatsModal({ visible, conversation, onClose }: Props) {
  const { t } = useTranslation();
  const closeLabel = t('common.chatList.stats.close');
  return (
    <BottomSheetShell visible={visible} onClose={onClose} sizing="snap" backdropAccessibilityLabel={closeLabel}>
      {conversation && (
        <>
          <SheetHeader
            mode="root"
            title={t('common.chatList.stats.title')}
            closeAccessibilityLabel={closeLabel}
            onClose={onClose}
          />
          <StatsSheetBody conversation={conversation} />
        </>
      )}
    </BottomSheetShell>
  );
}
