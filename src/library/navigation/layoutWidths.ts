import { BREAKPOINTS } from '@/core/navigation/breakpoints';

export const LAYOUT_MODE_MEDIA_QUERY = `(max-width: ${BREAKPOINTS.tablet - 1}px)`;
export const AUTO_FOLD_MAX_WIDTH = BREAKPOINTS.autoFold;
