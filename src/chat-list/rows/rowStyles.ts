import { StyleSheet } from 'react-native';
import { radius, spacing } from '@/theme/scales';

export const ROW_HEIGHT = 48;
export const ROW_ICON_SIZE = 18;

export const rowStyles = StyleSheet.create({
  row: {
    minHeight: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.md,
    // The list clips each row to its box, which would hide a focus ring outside it.
    outlineOffset: -2,
    // A long press or a drag in a browser would select the title.
    userSelect: 'none',
  },
});
