import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { OfflineBanner } from '@/frame/offline/OfflineBanner';
import { spacing } from '@/theme/scales';
import { HEADER_CIRCLE_BUTTON_SIZE } from '@/ui/layout/layoutRules';
import { MissedFailureNotice } from './MissedFailureNotice';

/** What the frame says over every screen. */
export function Notices() {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.band, { top }]}>
      <OfflineBanner />
      <MissedFailureNotice />
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 40,
    alignItems: 'center',
    gap: spacing.sm,
    paddingTop: spacing.sm,
    // The pills are over the header: its back and menu buttons must stay within reach.
    paddingHorizontal: HEADER_CIRCLE_BUTTON_SIZE + spacing.lg,
    pointerEvents: 'box-none',
  },
});
