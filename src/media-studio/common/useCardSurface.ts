import { StyleSheet, type ViewStyle } from 'react-native';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';

/** The flat card of rows and tiles. The kit's `Card` has a shadow and a padding that suit forms, not lists. */
export function useCardSurface(): ViewStyle {
  const { colors } = useTheme();
  return {
    backgroundColor: colors.card,
    borderColor: colors.border,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.md,
  };
}
