import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconCircleCheckFilled } from '@/ui/icons';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { AppText } from '@/ui/text/AppText';
import { RadioChoice, type ChoiceProps } from './RadioChoice';
import { SettingsFootnote } from './SettingsFootnote';

export type RadioOption<Value extends string = string> = { value: Value; title: string; description?: string };

type Props<Value extends string> = ChoiceProps<Value> & {
  options: readonly RadioOption<Value>[];
  error?: string | null;
};

export function SettingsRadioGroup<Value extends string>({
  options,
  selected,
  onSelect,
  disabled = false,
  error,
  accessibilityLabel,
}: Props<Value>) {
  const { colors } = useTheme();
  return (
    <View role="radiogroup" aria-label={accessibilityLabel} {...choiceKeyProps} style={styles.list}>
      {options.map(({ value, title, description }) => (
        <RadioChoice
          key={value}
          checked={value === selected}
          disabled={disabled}
          onPress={() => onSelect(value)}
          style={styles.card}
        >
          <View style={styles.header}>
            <AppText variant="title" style={styles.title}>
              {title}
            </AppText>
            {value === selected && <IconCircleCheckFilled size={20} color={colors.primary} />}
          </View>
          {description ? (
            <AppText variant="caption" color={colors.textMuted}>
              {description}
            </AppText>
          ) : null}
        </RadioChoice>
      ))}
      {error ? <SettingsFootnote tone="error">{error}</SettingsFootnote> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: 10 },
  card: { gap: spacing.xs, padding: 14, borderRadius: 14 },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1 },
});
