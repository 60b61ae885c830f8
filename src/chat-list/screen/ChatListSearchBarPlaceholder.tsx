import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconSearch } from '@/ui/icons';
import { INPUT_MIN_HEIGHT, inputSurfaceStyle } from '@/ui/inputs/inputTokens';
import { AppText } from '@/ui/text/AppText';

/** Looks like a search field and takes no input. `busy`: a pin, a drop or a folder's deletion has no sheet to wait in. */
export function ChatListSearchBarPlaceholder({ busy }: { busy: boolean }) {
  const { t } = useTranslation();
  const theme = useTheme();
  const { input } = theme.colors;
  const label = t('common.chatList.searchPlaceholder');
  return (
    <View style={[styles.bar, inputSurfaceStyle(theme, { shape: 'pill' })]}>
      <View accessible role="searchbox" aria-disabled aria-label={label} style={styles.field}>
        <IconSearch size={18} color={input.icon} />
        <AppText color={input.placeholder}>{label}</AppText>
      </View>
      {busy && <Spinner accessibilityLabel={t('common.chatList.saving')} />}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: INPUT_MIN_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: spacing.lg,
    paddingHorizontal: spacing.lg,
  },
  field: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
});
