import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { announcer } from '@/platform/announcer/announcer';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import type { IconComponent } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

/** The text buttons under an entry of a settings list. */
export function RowActions({ children }: { children: ReactNode }) {
  return <View style={styles.actions}>{children}</View>;
}

type Props = {
  label: string;
  accessibilityLabel?: string;
  icon?: IconComponent;
  isDestructive?: boolean;
  disabled: boolean;
  onPress: () => void;
};

export function RowAction({ label, accessibilityLabel, icon: Icon, isDestructive, disabled, onPress }: Props) {
  const { colors } = useTheme();
  const color = isDestructive ? colors.errorText : colors.link;
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      disabled={disabled}
      hitSlop={ROOM}
      onPress={onPress}
      style={({ pressed }) => [styles.action, pressed && styles.pressed, disabled && styles.disabled]}
    >
      {Icon && <Icon size={16} color={color} />}
      <AppText variant="caption" color={color} style={styles.label}>
        {label}
      </AppText>
    </Pressable>
  );
}

/** A destructive action takes two taps on the same entry. The first arms it, and a screen reader asks `question`. */
export function useTapAgainToConfirm(question: string) {
  const [armedId, setArmedId] = useState<string | null>(null);
  function tap(id: string, act: () => void): void {
    const isSecond = id === armedId;
    setArmedId(isSecond ? null : id);
    if (isSecond) act();
    else announcer.announce(question);
  }
  return { armedId, tap };
}

/** Half of the gap between two actions. */
const ROOM = { left: spacing.xl / 2, right: spacing.xl / 2 };

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.xl },
  action: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    borderRadius: radius.sm,
  },
  label: { fontWeight: '600' },
  pressed: { opacity: opacity.pressed },
  disabled: { opacity: opacity.disabled },
});
