import { useTranslation } from '@/i18n/useTranslation';
import { IconArrowLeft, IconX } from '@/ui/icons';
import { SheetHeaderButton, SheetHeaderRow } from '@/ui/sheets/SheetHeader';

type Props = { title: string; onBack?: () => void; onClose: () => void };

/** Unlike in other sheets, the close button stays in reach on every level, however deep. */
export function MentionSheetHeader({ title, onBack, onClose }: Props) {
  const { t } = useTranslation();
  return (
    <SheetHeaderRow
      title={title}
      left={
        onBack && (
          <SheetHeaderButton
            repeats="back"
            icon={IconArrowLeft}
            accessibilityLabel={t('common.back')}
            onPress={onBack}
          />
        )
      }
      right={<SheetHeaderButton icon={IconX} accessibilityLabel={t('common.chat.mentions.close')} onPress={onClose} />}
    />
  );
}
