import { useState, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { fontSizes, spacing } from '@/theme/scales';
import { AppText } from '@/ui/text/AppText';
import { fontScaleToFit } from '@/ui/text/fontScale';
import { HEADER_CIRCLE_BUTTON_SIZE } from './layoutRules';

const SIDE_WIDTH = spacing.lg + HEADER_CIRCLE_BUTTON_SIZE + spacing.sm;

type Props = { title: string; leading?: ReactNode; action?: ReactNode };

/** The title stays centred while there is room: an empty slot keeps its width, and a spacer balances several actions. */
export function ScreenHeader({ title, leading, action }: Props) {
  const insets = useSafeAreaInsets();
  const [actionWidth, setActionWidth] = useState(0);
  const overhang = actionWidth - HEADER_CIRCLE_BUTTON_SIZE;
  const titleWidth = useWindowDimensions().width - 2 * SIDE_WIDTH - Math.max(0, overhang);
  return (
    <View style={[styles.row, { paddingTop: insets.top + spacing.sm }]}>
      <View style={styles.side}>{leading}</View>
      <View style={styles.middle}>
        {overhang > 0 && <View style={[styles.spacer, { width: overhang }]} />}
        <AppText
          variant="screenTitle"
          role="heading"
          numberOfLines={3}
          maxFontSizeMultiplier={fontScaleToFit(title, fontSizes.screenTitle, titleWidth)}
          style={styles.title}
        >
          {title}
        </AppText>
      </View>
      <View
        style={[styles.side, styles.actions]}
        onLayout={({ nativeEvent }) => setActionWidth(nativeEvent.layout.width)}
      >
        {action}
      </View>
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
  actions: { flexDirection: 'row', gap: spacing.sm },
  middle: { flex: 1, minHeight: HEADER_CIRCLE_BUTTON_SIZE, flexDirection: 'row', alignItems: 'center' },
  // The spacer gives up all of its width before the title has to wrap.
  spacer: { flexShrink: 1_000_000 },
  title: { flexGrow: 1, flexShrink: 1, minWidth: 0, textAlign: 'center', letterSpacing: -0.2 },
});
