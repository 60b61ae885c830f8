import { StyleSheet, View } from 'react-native';
import { useUserProfile } from '@/auth/useUserProfile';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconSettings } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

const AVATAR_SIZE = 36;

export function SettingsUserPill({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { initial, displayName } = useUserProfile();
  const name = displayName || t('common.mobileNav.account');
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${t('navigation.settings')}`}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        { backgroundColor: colors.cardMuted, borderColor: colors.border },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.avatar, { backgroundColor: colors.primary }]}>
        <AppText variant="title" color={fixedColors.white}>
          {initial}
        </AppText>
      </View>
      <AppText numberOfLines={1} style={styles.name}>
        {name}
      </AppText>
      <IconSettings size={20} color={colors.icon} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingLeft: 6,
    paddingRight: spacing.md,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  avatar: {
    width: AVATAR_SIZE,
    height: AVATAR_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  name: { flex: 1 },
  pressed: { opacity: opacity.pressed },
});
