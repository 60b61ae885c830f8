import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { AppText } from '@/ui/text/AppText';
import { HEADER_CIRCLE_BUTTON_SIZE } from './layoutRules';

type Props = { title: string; leading?: ReactNode; action?: ReactNode };

/** Both side slots keep their width when empty, so the title stays centred. */
export function ScreenHeader({ title, leading, action }: Props) {
  const insets = useSafeAreaInsets();
  return (
    <View style={[styles.row, { paddingTop: insets.top + spacing.sm }]}>
      <View style={styles.side}>{leading}</View>
      <View style={styles.middle}>
        <AppText variant="screenTitle" role="heading" style={styles.title}>
          {title}
        </AppText>
      </View>
      <View style={styles.side}>{action}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    paddingBottom: spacing.sm,
  },
  side: {
    minWidth: HEADER_CIRCLE_BUTTON_SIZE,
    height: HEADER_CIRCLE_BUTTON_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  middle: { flex: 1, minHeight: HEADER_CIRCLE_BUTTON_SIZE, justifyContent: 'center' },
  title: { flexShrink: 1, textAlign: 'center', letterSpacing: -0.2 },
});
