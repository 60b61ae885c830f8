import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconPlus } from '@/ui/icons';

/** For the right slot of the header above `FolderPickerContent`. */
export function CreateFolderButton({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <IconButton
      icon={IconPlus}
      accessibilityLabel={t('common.chat.settings.folder.create')}
      onPress={onPress}
      style={{ borderWidth: StyleSheet.hairlineWidth, backgroundColor: colors.card, borderColor: colors.border }}
    />
  );
}
