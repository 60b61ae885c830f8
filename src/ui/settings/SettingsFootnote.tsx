import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from '@/ui/feedback/AlertText';
import { AppText } from '@/ui/text/AppText';

export function SettingsFootnote({ children, tone = 'muted' }: { children: string; tone?: 'muted' | 'error' }) {
  const { colors } = useTheme();
  const look = { variant: 'caption', style: styles.footnote } as const;
  if (tone === 'error')
    return (
      <AlertText {...look} color={colors.errorText}>
        {children}
      </AlertText>
    );
  return (
    <AppText {...look} color={colors.textMuted}>
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({ footnote: { paddingHorizontal: spacing.xs } });
