import { StyleSheet } from 'react-native';
import type { StudioOption } from '@/core/media/forms/studioOptions';
import { useTranslation } from '@/i18n/useTranslation';
import { fontSizes, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { RadioChoice } from '@/ui/settings/RadioChoice';
import { AppText } from '@/ui/text/AppText';
import { ChoiceStrip } from './ChoiceStrip';

type Props = {
  models: (StudioOption & { detail?: string; disabled?: boolean })[];
  selected: string;
  onSelect: (model: string) => void;
};

export function ModelStrip({ models, selected, onSelect }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (models.length === 0) return null;
  return (
    <ChoiceStrip label={t('common.mediaStudio.fields.model')}>
      {models.map(({ value, label, detail, disabled = false }) => (
        <RadioChoice
          key={value}
          checked={value === selected}
          disabled={disabled}
          accessibilityLabel={label}
          onPress={() => onSelect(value)}
          style={styles.card}
        >
          <AppText variant="caption" color={colors.textStrong} numberOfLines={1} style={styles.name}>
            {label}
          </AppText>
          {detail ? (
            <AppText
              color={value === selected ? colors.text : colors.textMuted}
              numberOfLines={1}
              style={styles.detail}
            >
              {detail}
            </AppText>
          ) : null}
        </RadioChoice>
      ))}
    </ChoiceStrip>
  );
}

const styles = StyleSheet.create({
  card: {
    minWidth: 104,
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  name: { fontWeight: '700' },
  detail: { fontSize: fontSizes.chip },
});
