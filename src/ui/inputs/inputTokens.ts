import { Platform, type TextStyle, type ViewStyle } from 'react-native';
import type { AppTheme } from '@/theme/appTheme';
import { fontSizes } from '@/theme/scales';
import { withFontScale } from '@/ui/text/fontScale';
import { textInputFontProps } from '@/ui/text/typography';
import { LEAST_FONT_SIZE } from './leastFontSize';

export const INPUT_RADIUS = 12;
export const INPUT_RADIUS_PILL = 999;
export const INPUT_BORDER_WIDTH = 1;
export const INPUT_MIN_HEIGHT = 44;
export const INPUT_MULTILINE_MIN_HEIGHT = 88;
export const INPUT_FONT_SIZE = fontSizes.input;
export const INPUT_LINE_HEIGHT = 21;
export const INPUT_PADDING_HORIZONTAL = 12;
export const INPUT_PADDING_VERTICAL = 10;
export const INPUT_FOCUS_RING_WIDTH = 2;
export const INPUT_FOCUS_RING_INSET = -3;

export type InputShape = 'rounded' | 'pill';

export type InputVisualState = {
  disabled?: boolean;
  focused?: boolean;
  invalid?: boolean;
  shape?: InputShape;
  /** Overrides the radius of the shape. */
  radius?: number;
  textAlign?: TextStyle['textAlign'];
  multiline?: boolean;
};

function inputRadius({ radius, shape }: InputVisualState): number {
  return radius ?? (shape === 'pill' ? INPUT_RADIUS_PILL : INPUT_RADIUS);
}

export function inputBorderColor({ colors }: AppTheme, state: InputVisualState = {}): string {
  if (state.invalid) return colors.input.borderError;
  return state.focused && !state.disabled ? colors.input.borderFocused : colors.input.border;
}

export function inputSurfaceStyle(theme: AppTheme, state: InputVisualState = {}) {
  const { input } = theme.colors;
  return {
    backgroundColor: state.disabled ? input.backgroundDisabled : input.background,
    borderColor: inputBorderColor(theme, state),
    borderRadius: inputRadius(state),
    borderWidth: INPUT_BORDER_WIDTH,
  };
}

/** For an empty view inside the field's frame; its corners run parallel to the field's. */
export function inputFocusRingStyle({ colors }: AppTheme, state: InputVisualState = {}): ViewStyle {
  const fieldRadius = inputRadius(state);
  return {
    position: 'absolute',
    top: INPUT_FOCUS_RING_INSET,
    right: INPUT_FOCUS_RING_INSET,
    bottom: INPUT_FOCUS_RING_INSET,
    left: INPUT_FOCUS_RING_INSET,
    borderWidth: INPUT_FOCUS_RING_WIDTH,
    borderColor: state.invalid ? colors.input.borderError : colors.input.focusRing,
    borderRadius: fieldRadius === INPUT_RADIUS_PILL ? fieldRadius : fieldRadius - INPUT_FOCUS_RING_INSET,
    pointerEvents: 'none',
  };
}

export function inputTextStyle({ colors }: AppTheme, state: InputVisualState = {}): TextStyle {
  const style = withFontScale({
    color: state.disabled ? colors.textMuted : colors.input.text,
    fontSize: INPUT_FONT_SIZE,
    lineHeight: INPUT_LINE_HEIGHT,
    ...(state.textAlign && { textAlign: state.textAlign }),
    ...(state.multiline && { textAlignVertical: 'top' }),
  });
  return { ...style, fontSize: Math.max(style.fontSize ?? 0, LEAST_FONT_SIZE) };
}

export function inputTextInputProps({ colors, isDark }: AppTheme) {
  const { selection, selectedText } = colors.input;
  return {
    ...textInputFontProps,
    // By itself an iPhone's keyboard goes by the phone's appearance, not by the one that was chosen for the app.
    keyboardAppearance: isDark ? ('dark' as const) : ('light' as const),
    cursorColor: selection,
    selectionHandleColor: selection,
    // iOS makes the colour behind the selected text translucent by itself.
    selectionColor: Platform.OS === 'android' ? selectedText : selection,
    placeholderTextColor: colors.input.placeholder,
    underlineColorAndroid: 'transparent',
    // Otherwise an iPhone takes a swipe over a field that scrolls its page for a tap, and raises the keyboard.
    rejectResponderTermination: false,
  };
}

export function inputPaddingStyle({ multiline }: Pick<InputVisualState, 'multiline'> = {}) {
  return {
    minHeight: multiline ? INPUT_MULTILINE_MIN_HEIGHT : INPUT_MIN_HEIGHT,
    paddingHorizontal: INPUT_PADDING_HORIZONTAL,
    paddingVertical: INPUT_PADDING_VERTICAL,
  };
}

// In a browser `public/index.html` takes the outline off text entries and colours their caret, so these add nothing.
/** @public */
export const inputWebOutlineReset: TextStyle = {};

/** @public */
export function inputWebCaretStyle(_theme: AppTheme): TextStyle {
  return {};
}
