import { createContext, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';

/** Set by a surface that has another colour than the page. */
export const ScrollBackground = createContext<string | undefined>(undefined);

/** Stands between a fixed part and what scrolls below it: a line fades out there, in place of being cut through. */
export function ScrollFade() {
  const { colors } = useTheme();
  const background = useContext(ScrollBackground) ?? colors.backgroundAlt;
  return (
    <View style={styles.place}>
      <View style={[styles.edge, { boxShadow: `0 0 6px 4px ${background}` }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { zIndex: 1, pointerEvents: 'none' },
  // The inset keeps the shadow off what stands beside the page.
  edge: { position: 'absolute', top: -1, left: spacing.md, right: spacing.md, height: 1 },
});
