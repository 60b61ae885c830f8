import type { TextStyle } from 'react-native';
import { getFontScale, getUnappliedFontScale } from '@/platform/fontScale/fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from './typography';

export { getFontScale, useFontScale } from '@/platform/fontScale/fontScale';

export function scaleSize(size: number, fontScale = getFontScale()): number {
  return Math.round(size * fontScale);
}

/** Enlarges a length that has to hold text, as far as the text itself grows. */
export const scaleWithText = (size: number): number =>
  scaleSize(size, Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER));

/** The identity of the screen tree: it is rebuilt with fresh sizes when the rounded scale changes. */
export function fontScaleRemountKey(fontScale: number): string {
  return `fs-${Math.round(fontScale * 100) / 100}`;
}

/** Enlarges a text style by the user's font scale where the platform doesn't. A cap of 0 means none. */
export function withFontScale(style: TextStyle, cap = APP_MAX_FONT_SIZE_MULTIPLIER): TextStyle {
  const scale = Math.min(getUnappliedFontScale(), cap || Infinity);
  if (scale === 1) return style;
  const { fontSize, lineHeight } = style;
  return {
    ...style,
    ...(fontSize !== undefined && { fontSize: fontSize * scale }),
    ...(lineHeight !== undefined && { lineHeight: scaleSize(lineHeight, scale) }),
  };
}

/** The average width of a bold letter, as a share of its font size. */
const BOLD_LETTER_WIDTH = 0.62;

/** A `maxFontSizeMultiplier` at which the longest word of a bold text still fits on one line of this width. */
export function fontScaleToFit(text: string, fontSize: number, width: number): number {
  const letters = Math.max(...text.split(/\s+/).map((word) => word.length));
  return Math.max(1, Math.min(APP_MAX_FONT_SIZE_MULTIPLIER, width / (letters * fontSize * BOLD_LETTER_WIDTH)));
}
