import { StyleSheet, View } from 'react-native';
import { outputText } from '@/theme/messageTypography';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import type { InfoLine, InfoSection } from './infoLines';

function Muted({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <AppText variant="value" color={colors.textMuted}>
      {children}
    </AppText>
  );
}

function InfoRow({ label, value, supplemental, valueBold, accent }: Extract<InfoLine, { kind: 'row' }>) {
  const { colors } = useTheme();
  return (
    <View accessible style={styles.row}>
      <AppText color={colors.textMuted} style={styles.label}>
        {label}
      </AppText>
      <View style={styles.values}>
        <AppText color={accent && colors.messageInfo[accent]} style={[styles.value, valueBold && styles.bold]}>
          {value}
        </AppText>
        {supplemental ? <Muted>{supplemental}</Muted> : null}
      </View>
    </View>
  );
}

function Line({ line }: { line: InfoLine }) {
  const { colors } = useTheme();
  if (line.kind === 'row') return <InfoRow {...line} />;
  if (line.kind === 'file' || line.kind === 'bullet') {
    const notes = line.kind === 'file' ? [line.details].filter(Boolean) : line.notes;
    return (
      <View accessible>
        {line.kind === 'file' ? <AppText>{`• ${line.filename}`}</AppText> : <Muted>{`• ${line.text}`}</Muted>}
        <View style={styles.notes}>
          {notes?.map((note) => (
            <Muted key={note}>{note}</Muted>
          ))}
        </View>
      </View>
    );
  }
  return (
    <AppText variant="value" color={colors.textMuted} style={styles[line.kind]}>
      {line.text}
    </AppText>
  );
}

export function InfoSectionView({ title, accent, lines }: InfoSection) {
  const { colors } = useTheme();
  return (
    <View style={[styles.section, accent && styles.ruled, { borderColor: colors.border }]}>
      {title ? (
        <AppText
          role="heading"
          aria-level={2}
          color={accent && colors.messageInfo[accent]}
          style={[outputText.label, styles.title]}
        >
          {title}
        </AppText>
      ) : null}
      {lines.map((line, index) => (
        <Line key={index} line={line} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 10 },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, marginTop: spacing.xs },
  title: { marginTop: spacing.md },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.md },
  label: { flexShrink: 1 },
  values: { maxWidth: '60%', alignItems: 'flex-end', gap: 2 },
  value: { maxWidth: '100%', fontWeight: '600', textAlign: 'right' },
  bold: { fontWeight: '700' },
  notes: { paddingStart: 10, paddingTop: 2, gap: 2 },
  subtitle: { fontWeight: '600' },
  disclaimer: { fontStyle: 'italic' },
});
