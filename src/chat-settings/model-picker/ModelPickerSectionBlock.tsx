import { StyleSheet, View } from 'react-native';
import { ModelChip } from '@/chat-settings/parts/ModelChip';
import { sectionTitleKey, type ModelPickerSection, type ModelPickerSectionKey } from '@/core/models/modelPicker';
import { useTranslation } from '@/i18n/useTranslation';
import type { AppTheme } from '@/theme/appTheme';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { CapitalsHeading } from '@/ui/text/CapitalsHeading';
import { ModelPickerRow } from './ModelPickerRow';

type Props = {
  section: ModelPickerSection;
  selectedModelId?: string | null;
  showContextWindow: boolean;
  onPick: (modelId: string) => void;
};

function sectionAccentColor(key: ModelPickerSectionKey, { colors }: AppTheme): string {
  return {
    auto: colors.warning,
    standard: colors.primary,
    reasoning: colors.accent,
    coding: colors.success,
    research: colors.palette.orange[500],
    pii: colors.palette.purple[500],
    beta: colors.warning,
  }[key];
}

export function ModelPickerSectionBlock({ section, selectedModelId, showContextWindow, onPick }: Props) {
  const { t } = useTranslation();
  const railColor = sectionAccentColor(section.key, useTheme());
  const title = t(sectionTitleKey(section.key));
  return (
    <View role="group" aria-label={title} style={styles.section}>
      <View style={styles.header}>
        <CapitalsHeading title={title} />
        {section.showBetaBadge && <ModelChip tone="warning" label={t('common.chat.modelPicker.beta')} />}
      </View>
      {section.rows.map((row) => (
        <ModelPickerRow
          key={row.model.id}
          row={row}
          selected={row.model.id === selectedModelId}
          railColor={railColor}
          showContextWindow={showContextWindow}
          onPick={onPick}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 2 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingBottom: spacing.xs,
  },
});
