import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

/** Takes the place of a list that was read and holds nothing. */
export function EmptyNotice({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <AppText color={colors.textMuted} style={styles.notice}>
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({
  notice: { textAlign: 'center', paddingHorizontal: spacing.lg, paddingVertical: spacing.xl },
});
