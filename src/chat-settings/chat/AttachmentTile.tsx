import { StyleSheet } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

type Props = { icon: IconComponent; label: string; onPress: () => void };

export function AttachmentTile({ icon: Icon, label, onPress }: Props) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        { backgroundColor: colors.card, borderColor: colors.border },
        pressed && styles.pressed,
      ]}
    >
      <Icon size={26} color={colors.icon} />
      <AppText numberOfLines={1}>{label}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.xs,
    paddingVertical: spacing.lg,
    borderRadius: radius.lg,
    borderWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: opacity.pressed },
});
