import { Text, View } from 'react-native';
import { linkProps } from '@/ui/text/linkProps';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import {
  BOX_ROLES,
  TEXT_ROLES,
  type BodyProps,
  type BoxProps,
  type ElementProps,
  type SpanProps,
  type TextBlockProps,
} from './elementTypes';

/** Holds a whole text. */
export function Body({ children }: BodyProps) {
  return children;
}

export function Box({ tag = 'div', direction, value: _onlyInBrowsers, spokenText, style, ...props }: BoxProps) {
  return (
    <View
      role={BOX_ROLES[tag]}
      accessible={spokenText !== undefined}
      aria-label={spokenText}
      style={direction ? [style, { direction }] : style}
      {...props}
    />
  );
}

/** A phone orders the words by the first letter, and `direction` only tells on which side they stand. */
export function TextBlock({ tag = 'div', direction, isMarker, spokenText, isSilent, style, ...props }: TextBlockProps) {
  const headingLevel = /^h(\d)$/.exec(tag)?.[1];
  return (
    <Text
      selectable={!isMarker}
      maxFontSizeMultiplier={APP_MAX_FONT_SIZE_MULTIPLIER}
      role={headingLevel ? 'heading' : TEXT_ROLES[tag]}
      aria-level={headingLevel && Number(headingLevel)}
      aria-label={spokenText}
      aria-hidden={isSilent}
      style={[{ direction }, style]}
      {...props}
    />
  );
}

/** A part of a `TextBlock` with a style of its own. */
export function Span({ tag: _onlyInBrowsers, ...props }: SpanProps) {
  return <Text {...props} />;
}

/** A long press selects text or offers to copy it. Without a handler it would open the link too, once let go. */
export function Link({ href, ...props }: ElementProps & { href: string }) {
  return <Text {...linkProps(href)} onLongPress={leaveToSystem} {...props} />;
}

function leaveToSystem() {}
