import { StyleSheet } from 'react-native';
import { fixedColors } from '@/theme/fixedColors';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = { label: string; selected: boolean; onPress: () => void };

export function ModeButton({ label, selected, onPress }: Props) {
  const { colors } = useTheme();
  const fill = selected
    ? { backgroundColor: colors.primary, borderColor: colors.primary }
    : { backgroundColor: colors.card, borderColor: colors.border };
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-pressed={selected}
      accessibilityState={{ selected }}
      onPress={onPress}
      style={({ pressed }) => [styles.button, fill, pressed && styles.pressed]}
    >
      <AppText color={selected ? fixedColors.white : colors.text} style={styles.label}>
        {label}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flex: 1,
    minHeight: MIN_TOUCH_TARGET_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  pressed: { opacity: opacity.pressed },
  label: { fontWeight: '600' },
});
