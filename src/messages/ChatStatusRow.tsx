import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

/** A glyph or a spinner, and what is being waited for. */
export function ChatStatusRow({ leading, label }: { leading: ReactNode; label: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <View aria-hidden>{leading}</View>
      <AppText color={colors.textMuted} style={styles.label}>
        {label}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.xs },
  label: { flexShrink: 1 },
});
