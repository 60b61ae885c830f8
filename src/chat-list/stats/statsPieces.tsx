import type { ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { CODE_FONT_FAMILY } from '@/theme/messageTypography';
import { radius, spacing, typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

export function StatsSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <AppText variant="title" role="heading" aria-level={2}>
        {title}
      </AppText>
      {children}
    </View>
  );
}

export function StatsPanel({ style, ...rest }: ViewProps) {
  const { colors } = useTheme();
  return (
    <View {...rest} style={[styles.panel, { backgroundColor: colors.cardMuted, borderColor: colors.border }, style]} />
  );
}

export function StatLabel({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <AppText variant="caption" color={colors.textMuted} style={styles.label}>
      {children}
    </AppText>
  );
}

/** A value with an accent colour is rendered large. */
type StatCardProps = { label: string; value: string; accent?: string; children?: ReactNode };

export function StatCard({ label, value, accent, children }: StatCardProps) {
  return (
    <StatsPanel style={styles.card}>
      <View accessible style={styles.figure}>
        <StatLabel>{label}</StatLabel>
        <AppText color={accent} style={accent ? styles.largeValue : undefined}>
          {value}
        </AppText>
      </View>
      {children}
    </StatsPanel>
  );
}

export function MonospaceValue({ children }: { children: string }) {
  return <AppText style={styles.monospace}>{children}</AppText>;
}

export function TokenStat({ label, count }: { label: string; count: number }) {
  return (
    <View accessible style={[styles.figure, styles.tokens]}>
      <StatLabel>{label}</StatLabel>
      <MonospaceValue>{Math.round(count).toLocaleString()}</MonospaceValue>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.sm },
  panel: { gap: spacing.md, padding: spacing.md, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
  card: { flexGrow: 1, flexBasis: '45%' },
  figure: { flexGrow: 1, justifyContent: 'space-between', gap: spacing.xs },
  tokens: { flexBasis: 0 },
  label: { fontWeight: '600' },
  largeValue: { fontSize: typography.heading, fontWeight: '700' },
  monospace: { fontFamily: CODE_FONT_FAMILY },
});
