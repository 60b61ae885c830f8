import { StyleSheet } from 'react-native';
import { SettingsSection } from '@/settings/SettingsSection';
import { fontSizes, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { Card } from '@/ui/layout/Card';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingValueRow } from '@/ui/settings/SettingValueRow';
import { AppText } from '@/ui/text/AppText';

type Props = {
  total: { label: string; value: string; note?: string };
  heading: string;
  rows: { label: string; detail: string; value: string }[];
  emptyText: string;
};

/** A total, and the rows that make it up. */
export function FigureReport({ total, heading, rows, emptyText }: Props) {
  const { colors } = useTheme();
  return (
    <>
      <Card accessible style={styles.total}>
        <AppText variant="caption" color={colors.textMuted}>
          {total.label}
        </AppText>
        <AppText color={colors.textStrong} style={styles.figure}>
          {total.value}
        </AppText>
        {total.note ? (
          <AppText variant="caption" color={colors.textMuted}>
            {total.note}
          </AppText>
        ) : null}
      </Card>
      {rows.length > 0 ? (
        <SettingsSection title={heading}>
          <SettingsGroup dividerInset={0}>
            {rows.map((row, position) => (
              <SettingValueRow key={position} {...row} />
            ))}
          </SettingsGroup>
        </SettingsSection>
      ) : (
        <SettingsFootnote>{emptyText}</SettingsFootnote>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  total: { gap: spacing.xs },
  figure: { fontSize: fontSizes.largeTitle, fontWeight: '700' },
});
