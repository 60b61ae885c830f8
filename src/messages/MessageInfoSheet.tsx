import { useMemo } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { IconChartBar } from '@/ui/icons';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetHeader, SheetHeaderButton } from '@/ui/sheets/SheetHeader';
import { describeMessage } from './info/describeMessage';
import { InfoSectionView } from './info/InfoSectionView';
import { MessageSheetBody } from './MessageSheetBody';
import type { MessageSheetProps } from './types';

type Props = MessageSheetProps & { onOpenConversationStats?: () => void };

export function MessageInfoSheet({
  visible,
  message,
  messageIndex,
  conversation,
  onClose,
  onOpenConversationStats,
}: Props) {
  const { t } = useTranslation();
  const closeLabel = t('common.chat.messageInfo.close');
  const sections = useMemo(
    () => message && describeMessage({ message, messageIndex, conversation }, t),
    [message, messageIndex, conversation, t],
  );

  const statsButton = conversation && onOpenConversationStats && (
    <SheetHeaderButton
      icon={IconChartBar}
      accessibilityLabel={t('common.chat.messageInfo.conversationStats')}
      onPress={() => {
        onClose();
        onOpenConversationStats();
      }}
    />
  );

  return (
    <BottomSheetShell visible={visible} onClose={onClose} sizing="snap" backdropAccessibilityLabel={closeLabel}>
      {sections && (
        <>
          <SheetHeader
            mode="root"
            title={t('common.chat.messageInfo.title')}
            closeAccessibilityLabel={closeLabel}
            onClose={onClose}
            right={statsButton}
          />
          <MessageSheetBody>
            {sections.map((section, index) => (
              <InfoSectionView key={index} {...section} />
            ))}
          </MessageSheetBody>
        </>
      )}
    </BottomSheetShell>
  );
}
