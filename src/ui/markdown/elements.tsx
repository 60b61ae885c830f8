import type { ReactNode } from 'react';
import { Text, View, type StyleProp, type TextStyle } from 'react-native';
import type { HeadingLevel } from '@/core/markdown/types';
import { linkProps } from '@/ui/text/linkProps';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';

export type ElementProps = { style?: StyleProp<TextStyle>; children?: ReactNode };
export type BoxProps = ElementProps & { role?: 'list' | 'listitem' | 'table' | 'row' | 'separator' };
export type TextBlockProps = ElementProps & { role?: 'heading' | 'columnheader' | 'cell'; 'aria-level'?: HeadingLevel };

export const Box: (props: BoxProps) => ReactNode = View;

export function TextBlock(props: TextBlockProps) {
  return <Text maxFontSizeMultiplier={APP_MAX_FONT_SIZE_MULTIPLIER} {...props} />;
}

/** A part of a `TextBlock` with a style of its own. */
export const Span: (props: ElementProps) => ReactNode = Text;

export function Link({ href, ...props }: ElementProps & { href: string }) {
  return <Text {...linkProps(href)} {...props} />;
}
