import { StyleSheet, View } from 'react-native';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { RadioChoice } from '@/ui/settings/RadioChoice';
import { AppText } from '@/ui/text/AppText';
import { ChoiceStrip } from './ChoiceStrip';

type Props<Value extends string> = {
  label: string;
  options: { value: Value; label: string }[];
  selected: Value | undefined;
  onSelect: (value: Value) => void;
  /** A chip with a reason is disabled. One that is selected already stays so. */
  disabledReason?: (value: Value) => string | null;
};

export function OptionChips<Value extends string>({
  label,
  options,
  selected,
  onSelect,
  disabledReason,
}: Props<Value>) {
  const { colors } = useTheme();
  if (options.length === 0) return null;
  return (
    <View style={styles.field}>
      <AppText variant="caption" color={colors.textMuted} aria-hidden>
        {label}
      </AppText>
      <ChoiceStrip label={label}>
        {options.map((option) => {
          const reason = disabledReason?.(option.value);
          const checked = option.value === selected;
          return (
            <RadioChoice
              key={option.value}
              checked={checked}
              disabled={Boolean(reason)}
              accessibilityLabel={reason ? `${option.label} — ${reason}` : undefined}
              onPress={() => onSelect(option.value)}
              style={styles.chip}
            >
              <AppText variant="caption" color={checked ? colors.link : colors.text}>
                {option.label}
              </AppText>
            </RadioChoice>
          );
        })}
      </ChoiceStrip>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  chip: {
    minWidth: 44,
    minHeight: 36,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.pill,
  },
});
