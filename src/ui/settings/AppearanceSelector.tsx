import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import type { AppearanceMode } from '@/theme/appearanceMode';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconDeviceDesktop, IconMoon, IconSun } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

type Props = { mode: AppearanceMode; onSelect: (mode: AppearanceMode) => void; disabled?: boolean };

const CHOICES = [
  { value: 'light', Icon: IconSun },
  { value: 'dark', Icon: IconMoon },
  { value: 'auto', Icon: IconDeviceDesktop },
] as const;

export function AppearanceSelector({ mode, onSelect, disabled = false }: Props) {
  return (
    <View style={styles.row}>
      {CHOICES.map((choice) => (
        <AppearanceCard
          key={choice.value}
          {...choice}
          selected={choice.value === mode}
          disabled={disabled}
          onPress={() => onSelect(choice.value)}
        />
      ))}
    </View>
  );
}

type CardProps = (typeof CHOICES)[number] & { selected: boolean; disabled: boolean; onPress: () => void };

function AppearanceCard({ value, Icon, selected, disabled, onPress }: CardProps) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      // Phones announce a button as "selected"; browsers only know "pressed".
      accessibilityState={{ selected }}
      aria-pressed={selected}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.card,
        selected && styles.selected,
        { backgroundColor: colors.cardMuted, borderColor: selected ? colors.primary : colors.border },
      ]}
    >
      <View style={[styles.preview, { backgroundColor: colors.backgroundAlt }]}>
        <Icon size={20} color={colors.icon} />
      </View>
      <AppText variant="caption" style={styles.label}>
        {t(`common.mobileSettings.appearance.${value}`)}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10 },
  card: { flex: 1, gap: spacing.sm, padding: spacing.sm, borderRadius: 14, borderWidth: 2 },
  selected: { borderWidth: 2.5 },
  preview: { minHeight: 56, alignItems: 'center', justifyContent: 'center', borderRadius: 10 },
  label: { textAlign: 'center' },
});
