import { StyleSheet, View } from 'react-native';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { AppText } from '@/ui/text/AppText';
import { RadioChoice, type ChoiceProps } from './RadioChoice';

export type PillOption<Value extends string = string> = { value: Value; label: string };

type Props<Value extends string> = ChoiceProps<Value> & { options: readonly PillOption<Value>[] };

export function SegmentedPills<Value extends string>({
  options,
  selected,
  onSelect,
  disabled = false,
  accessibilityLabel,
}: Props<Value>) {
  const { colors } = useTheme();
  return (
    <View role="radiogroup" aria-label={accessibilityLabel} {...choiceKeyProps} style={styles.row}>
      {options.map(({ value, label }) => (
        <RadioChoice
          key={value}
          checked={value === selected}
          disabled={disabled}
          onPress={() => onSelect(value)}
          style={styles.pill}
        >
          <AppText variant="caption" color={value === selected ? colors.primary : colors.textMuted}>
            {label}
          </AppText>
        </RadioChoice>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  pill: {
    maxWidth: '100%',
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: spacing.sm,
    borderRadius: radius.pill,
  },
});
