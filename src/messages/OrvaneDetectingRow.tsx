import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconShield } from '@/ui/icons';
import { ChatStatusRow } from './ChatStatusRow';

/** Shows while the privacy check of a send runs: at the list's end, or under the empty view. */
export function OrvaneDetectingRow() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <ChatStatusRow
      leading={<IconShield size={18} color={colors.primary} />}
      label={t('common.chat.orvane.detecting')}
    />
  );
}
