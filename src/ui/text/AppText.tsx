import { createContext, useContext } from 'react';
import { StyleSheet, Text, type TextProps } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import { withFontScale } from './fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER, overrideLineHeight, variantTextStyle, type TextVariant } from './typography';

export type AppTextProps = TextProps & {
  variant?: TextVariant;
  /** Without one, the colour of the text around it, else the theme's `text`. */
  color?: string;
  /** VoiceOver reads only the label of a text. */
  accessibilityHint?: never;
};

const InsideText = createContext(false);

export function AppText({ variant = 'body', color, style, maxFontSizeMultiplier, children, ...rest }: AppTextProps) {
  const { colors } = useTheme();
  const isNested = useContext(InsideText);
  const cap = maxFontSizeMultiplier ?? APP_MAX_FONT_SIZE_MULTIPLIER;
  const base = variantTextStyle(variant);
  const own = StyleSheet.flatten(style) ?? {};
  const resolved = {
    includeFontPadding: false,
    color: color ?? (isNested ? undefined : colors.text),
    // A browser keeps a text as wide as its longest word, and a link would push what stands beside it out of the row.
    ...((own.flex || own.flexShrink) && { minWidth: 0 }),
    ...base,
    ...own,
    lineHeight: overrideLineHeight(variant, own.fontSize, own.lineHeight) ?? own.lineHeight ?? base.lineHeight,
  };

  return (
    <Text {...rest} maxFontSizeMultiplier={cap} style={withFontScale(resolved, cap)}>
      {typeof children === 'string' ? children : <InsideText value>{children}</InsideText>}
    </Text>
  );
}
