import { Pressable, StyleSheet } from 'react-native';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconCheck, IconFolder } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = { name: string; selected: boolean; disabled: boolean; onPress: () => void };

export function FolderRow({ name, selected, disabled, onPress }: Props) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={name}
      accessibilityState={{ selected }}
      aria-pressed={selected}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        selected && { backgroundColor: colors.primarySoft },
        (pressed || disabled) && styles.dimmed,
      ]}
    >
      <IconFolder size={20} color={selected ? colors.primary : colors.icon} />
      <AppText numberOfLines={2} style={styles.name}>
        {name}
      </AppText>
      {selected && <IconCheck size={20} color={colors.primary} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  name: { flex: 1 },
  dimmed: { opacity: opacity.pressed },
});
