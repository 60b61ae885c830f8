import { useId, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { opacity } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import { settingRowStyles } from './settingRowLayout';

type Props = {
  /** Sized `SETTING_ROW_ICON_SIZE`. */
  icon: ReactNode;
  label: string;
  value?: string | null;
  /** The name alone; the value is then read out after it. Without one, both are the name. */
  accessibilityLabel?: string;
  onPress: () => void;
};

/** A zero-width space lets a time zone's name wrap between its parts, and not in the middle of one. */
const breakableAfterSlashes = (text: string) => text.replaceAll('/', '/\u200B');

export function SettingRow({ icon, label, value, accessibilityLabel, onPress }: Props) {
  const { colors } = useTheme();
  const valueId = useId();
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      {...(accessibilityLabel && value && { accessibilityValue: { text: value }, 'aria-describedby': valueId })}
      onPress={onPress}
      style={({ pressed }) => [settingRowStyles.row, pressed && styles.pressed]}
    >
      <View style={settingRowStyles.icon}>{icon}</View>
      <AppText style={settingRowStyles.label}>{label}</AppText>
      {value ? (
        <AppText id={valueId} variant="value" color={colors.textMuted} numberOfLines={2} style={styles.value}>
          {breakableAfterSlashes(value)}
        </AppText>
      ) : null}
      <IconChevronRight size={16} color={colors.iconMuted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  value: { maxWidth: '38%', flexShrink: 1, textAlign: 'right' },
  pressed: { opacity: opacity.pressed },
});
