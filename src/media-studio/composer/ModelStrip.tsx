import { useRef } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import type { StudioOption } from '@/core/media/forms/studioOptions';
import { useTranslation } from '@/i18n/useTranslation';
import { fontSizes, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { RadioChoice } from '@/ui/settings/RadioChoice';
import { AppText } from '@/ui/text/AppText';
import { scaleWithText } from '@/ui/text/fontScale';
import { ChoiceStrip, type StripHandle } from './ChoiceStrip';

/** How much of the strip stays in view before the selected card. */
const LEAD_IN = 136;

const TWO_LINES_HEIGHT = 36;

/** The same for all strips, also those without a second line. */
export function modelStripHeight(): number {
  return scaleWithText(TWO_LINES_HEIGHT) + 2 * spacing.sm;
}

type Props = {
  models: (StudioOption & { detail?: string; disabled?: boolean })[];
  selected: string;
  onSelect: (model: string) => void;
};

export function ModelStrip({ models, selected, onSelect }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const minHeight = modelStripHeight();
  const strip = useRef<StripHandle>(null);
  const wasRevealed = useRef(false);

  // The selected model may stand far down the strip, as the default for music does.
  function reveal({ nativeEvent: { layout } }: LayoutChangeEvent): void {
    if (!wasRevealed.current) strip.current?.scrollTo({ x: Math.max(0, layout.x - LEAD_IN), animated: false });
    wasRevealed.current = true;
  }

  return (
    <ChoiceStrip ref={strip} label={t('common.mediaStudio.fields.model')}>
      {models.map(({ value, label, detail, disabled = false }) => (
        <View key={value} onLayout={value === selected ? reveal : undefined}>
          <RadioChoice
            checked={value === selected}
            disabled={disabled}
            accessibilityLabel={label}
            onPress={() => onSelect(value)}
            style={[styles.card, { minHeight }]}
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
        </View>
      ))}
    </ChoiceStrip>
  );
}

const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    minWidth: 104,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
  },
  name: { fontWeight: '700' },
  detail: { fontSize: fontSizes.chip },
});
