import type { AppTheme } from './appTheme';
import { palette, withOpacity } from './palette';

/** The sizes of the signed-out screens' texts that are the same in both appearances. */
export const authFontSizes = {
  legal: 11,
  fieldError: 12,
  divider: 12,
  note: 13,
  subtitle: 15,
  option: 17,
  shellTitle: 30,
  narrowShellTitle: 24,
} as const;

export const socialGlyphColors = {
  apple: '#FFFFFF',
  x: '#FFFFFF',
  linkedin: '#0A66C2',
  facebook: '#1877F2',
  microsoft: '#FFFFFF',
  google: '#1EA7FF',
} as const;

export function selectedLanguageTint({ isDark }: AppTheme): string {
  return isDark ? withOpacity(palette.blue[400], 0.22) : withOpacity(palette.blue[500], 0.14);
}

/** `error` and `primary` in the shades that small text needs to be legible, on the page and on their soft tints. */
export function legibleTextColors({ isDark }: AppTheme) {
  return isDark
    ? { error: palette.red[400], primary: palette.blue[300] }
    : { error: palette.red[700], primary: palette.blue[700] };
}
