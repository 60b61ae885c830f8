import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

export function SettingsFootnote({ children, tone = 'muted' }: { children: ReactNode; tone?: 'muted' | 'error' }) {
  const { colors } = useTheme();
  const isError = tone === 'error';
  return (
    <AppText
      variant="caption"
      role={isError ? 'alert' : undefined}
      color={isError ? colors.error : colors.textMuted}
      style={styles.footnote}
    >
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({ footnote: { paddingHorizontal: spacing.xs } });
