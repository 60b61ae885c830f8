import type { TextStyle } from 'react-native';
import { fontSizes } from '@/theme/scales';

/** Text grows with the system font scale up to this factor and no further. */
export const APP_MAX_FONT_SIZE_MULTIPLIER = 1.35;
/** In points of three pixels. An iPhone paints each text as one picture, and none wider or higher than 16,384. */
export const LONGEST_PAINTED_SIDE = 5400;
export const DEFAULT_LINE_HEIGHT_RATIO = 1.4;
export const MIN_LINE_HEIGHT_RATIO = 1.2;
export const COMPACT_LINE_HEIGHT_RATIO = 1.25;
export const HEADING_LINE_HEIGHT_RATIO = 1.3;
export const MULTILINE_LINE_HEIGHT_RATIO = 1.35;
export const SETTING_ROW_PADDING_VERTICAL = 10;
export const MIN_TOUCH_TARGET_SIZE = 44;

export type TextVariant = 'body' | 'caption' | 'value' | 'title' | 'screenTitle';

type TextStyleOptions = {
  fontSize: number;
  fontWeight?: TextStyle['fontWeight'];
  /** `null` leaves the line height to the platform. */
  lineHeightRatio?: number | null;
};

const VARIANTS: Record<TextVariant, TextStyleOptions & { lineHeightRatio: number }> = {
  body: { fontSize: fontSizes.body, fontWeight: '500', lineHeightRatio: COMPACT_LINE_HEIGHT_RATIO },
  caption: { fontSize: fontSizes.caption, fontWeight: '500', lineHeightRatio: MULTILINE_LINE_HEIGHT_RATIO },
  value: { fontSize: fontSizes.value, lineHeightRatio: COMPACT_LINE_HEIGHT_RATIO },
  title: { fontSize: fontSizes.title, fontWeight: '600', lineHeightRatio: HEADING_LINE_HEIGHT_RATIO },
  screenTitle: { fontSize: fontSizes.screenTitle, fontWeight: '700', lineHeightRatio: HEADING_LINE_HEIGHT_RATIO },
};

export const textInputFontProps = { maxFontSizeMultiplier: APP_MAX_FONT_SIZE_MULTIPLIER };
/** @alias */
export const settingRowPaddingVertical = SETTING_ROW_PADDING_VERTICAL;

export function variantFontSize(variant: TextVariant): number {
  return VARIANTS[variant].fontSize;
}

export function variantLineHeightRatio(variant: TextVariant): number {
  return Math.max(VARIANTS[variant].lineHeightRatio, MIN_LINE_HEIGHT_RATIO);
}

export function resolveLineHeight(fontSize: number, ratio = DEFAULT_LINE_HEIGHT_RATIO): number {
  return Math.round(fontSize * Math.max(ratio, MIN_LINE_HEIGHT_RATIO));
}

export function textStyle({ fontSize, fontWeight, lineHeightRatio }: TextStyleOptions): TextStyle {
  return {
    fontSize,
    ...(fontWeight !== undefined && { fontWeight }),
    ...(lineHeightRatio !== null && { lineHeight: resolveLineHeight(fontSize, lineHeightRatio) }),
  };
}

export function variantTextStyle(variant: TextVariant): TextStyle {
  return textStyle(VARIANTS[variant]);
}

/** The line height for a caller that changed a variant's size alone, whose lines would otherwise overlap. */
export function overrideLineHeight(variant: TextVariant, fontSize?: number, lineHeight?: number): number | null {
  if (typeof lineHeight === 'number' || typeof fontSize !== 'number') return null;
  return fontSize === variantFontSize(variant) ? null : resolveLineHeight(fontSize, variantLineHeightRatio(variant));
}

/** @public */
export function minTouchTargetSize(size = MIN_TOUCH_TARGET_SIZE): number {
  return Math.max(MIN_TOUCH_TARGET_SIZE, size);
}

/**
 * Size and padding of a bare text entry. For one that follows the theme, see `inputs/inputTokens`.
 * @public
 */
export function inputTextStyle(fontSize: number = fontSizes.input): TextStyle {
  return { ...textStyle({ fontSize, lineHeightRatio: MULTILINE_LINE_HEIGHT_RATIO }), padding: 12 };
}
