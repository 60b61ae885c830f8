import { PixelRatio, useWindowDimensions } from 'react-native';

/** The text size that the user chose in the system; 1 is the normal size. */
export function getFontScale(): number {
  return PixelRatio.getFontScale();
}

export function useFontScale(): number {
  return useWindowDimensions().fontScale;
}

/** The part of the font scale that the app has to apply itself. A device enlarges text on its own. */
export function getUnappliedFontScale(): number {
  return 1;
}
