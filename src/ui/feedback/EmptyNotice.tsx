import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { AlertText } from './AlertText';

/** A screen reader says a "status" by itself. Use it where a search can find nothing. */
type Props = { children: string; role?: 'status' };

/** Takes the place of a list that was read and holds nothing. */
export function EmptyNotice({ children, role }: Props) {
  const { colors } = useTheme();
  const Text = role ? AlertText : AppText;
  return (
    <Text role={role} color={colors.textMuted} style={styles.notice}>
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  notice: { textAlign: 'center', paddingHorizontal: spacing.lg, paddingVertical: spacing.xl },
});
