import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { BrimoraLogo, BrimoraWordmark } from '@/ui/artwork/BrimoraBrand';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconSearch } from '@/ui/icons';

export function SidebarBrandHeader() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
      <BrimoraLogo width={28} height={28} />
      <BrimoraWordmark width={96} height={22} />
      <IconButton
        disabled
        icon={IconSearch}
        size={40}
        accessibilityLabel={t('common.mobileNav.search')}
        accessibilityHint={t('common.mobileNav.searchHint')}
        style={[styles.search, { backgroundColor: colors.cardMuted, borderColor: colors.border }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, paddingLeft: 20, paddingRight: spacing.lg },
  search: { marginLeft: 'auto', borderWidth: StyleSheet.hairlineWidth },
});
