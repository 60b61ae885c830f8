import type { AppTheme } from '@/theme/appTheme';

export const CONTROL_SIZE = 36;

/** The outline of the toolbar's buttons. It has no fill, so that the hover tint shows. */
export function circularControlStyle({ colors }: AppTheme) {
  return { borderWidth: 1, borderColor: colors.border };
}
