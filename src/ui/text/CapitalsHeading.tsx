import { StyleSheet } from 'react-native';
import { typography } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

export function CapitalsHeading({ title }: { title: string }) {
  const { colors } = useTheme();
  return (
    <AppText role="heading" aria-level={2} color={colors.textMuted} style={styles.heading}>
      {title}
    </AppText>
  );
}

const styles = StyleSheet.create({
  heading: {
    flexShrink: 1,
    fontSize: typography.tiny,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
});
