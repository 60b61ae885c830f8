import type { MultiDialogEntry } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconColumns } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { ROW_ICON_SIZE, rowStyles } from './rowStyles';

type Props = { multiDialog: MultiDialogEntry; isActive?: boolean; onPress: () => void };

export function MultiModelChatRow({ multiDialog, isActive = false, onPress }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <ListRow
      leading={<IconColumns size={ROW_ICON_SIZE} color={colors.accent} />}
      title={multiDialog.title || t('common.chatList.sections.multiModel')}
      titleLines={1}
      selected={isActive}
      aria-current={isActive}
      onPress={onPress}
      style={rowStyles.row}
    />
  );
}
