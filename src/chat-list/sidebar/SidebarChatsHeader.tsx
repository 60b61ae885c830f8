import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconChevronRight } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

/** `busy` shows a spinner while a pin is saved, since pinning has no sheet of its own. */
export function SidebarChatsHeader({ busy, onSeeMore }: { busy: boolean; onSeeMore: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();

  return (
    <View style={styles.header}>
      <AppText variant="caption" role="heading" aria-level={2} color={colors.textMuted} style={styles.title}>
        {t('common.mobileNav.chats')}
      </AppText>
      {busy && <Spinner accessibilityLabel={t('common.chatList.saving')} />}
      <Pressable
        role="button"
        accessibilityHint={t('common.mobileNav.seeMoreHint')}
        hitSlop={{ top: 12, right: spacing.sm, left: spacing.sm }}
        onPress={onSeeMore}
        style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      >
        <AppText variant="caption" color={colors.link}>
          {t('common.mobileNav.seeMore')}
        </AppText>
        <IconChevronRight size={16} color={colors.link} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingLeft: spacing.xl,
    paddingRight: spacing.lg,
  },
  title: { fontWeight: '700', letterSpacing: 0.4, textTransform: 'uppercase' },
  link: {
    minHeight: 32,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    marginLeft: 'auto',
    paddingHorizontal: spacing.xs,
    borderRadius: radius.sm,
  },
  pressed: { opacity: opacity.pressed },
});
