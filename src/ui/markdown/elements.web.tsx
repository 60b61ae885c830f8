/*
 * A long answer has over a thousand elements. In a browser each `View` and `Text` runs a dozen hooks for gestures and
 * measuring, and is a paint layer of its own. Markdown needs none of that, so it renders plain elements with the same
 * compiled styles.
 */
import type { CSSProperties } from 'react';
import { StyleSheet } from 'react-native';
import type { TextDirection } from '@/core/markdown/textDirection';
import { linkProps } from '@/ui/text/linkProps';
import { ANSWER_PROPS, MARKER_PROPS } from './copySelection.web';
import {
  BOX_ROLES,
  TEXT_ROLES,
  type BodyProps,
  type BoxProps,
  type ElementProps,
  type SpanProps,
  type TextBlockProps,
} from './elementTypes';

const NO_STYLE = {};

// In a browser `StyleSheet` is also the function that turns styles into class names and an inline style.
const resolveStyles = StyleSheet as unknown as (
  styles: unknown[],
  options: { writingDirection?: TextDirection },
) => [string, CSSProperties | null];

/** Makes a function that turns a style into an element's props. A style that keeps its identity is resolved once. */
export function createStyleResolver(base?: ElementProps['style'], writingDirection?: TextDirection) {
  const resolved = new WeakMap<object, { className: string; style?: CSSProperties }>();
  return (style: ElementProps['style']) => {
    const key = style || NO_STYLE;
    let props = resolved.get(key);
    if (!props) {
      const [className, inline] = resolveStyles([base, style], { writingDirection });
      props = { className, style: inline ?? undefined };
      resolved.set(key, props);
    }
    return props;
  };
}

/** A browser's translation replaces the texts, which then follow neither a growing answer nor a switch of versions. */
export function Body({ isTranslatable, children }: BodyProps) {
  return (
    <div translate={isTranslatable ? undefined : 'no'} {...ANSWER_PROPS} {...boxProps(undefined)}>
      {children}
    </div>
  );
}

export function Box({ tag: Tag = 'div', direction, value, style, children }: BoxProps) {
  return (
    // A browser forgets what a table's parts are when they are laid out as boxes.
    <Tag
      role={BOX_ROLES[Tag]}
      dir={direction}
      {...(Tag === 'li' && { value })}
      {...(direction === 'rtl' ? rtlBoxProps : boxProps)(style)}
    >
      {children}
    </Tag>
  );
}

export function TextBlock({ tag: Tag = 'div', direction, isMarker, style, children }: TextBlockProps) {
  return (
    <Tag role={TEXT_ROLES[Tag]} dir={direction} {...(isMarker && MARKER_PROPS)} {...textProps(style)}>
      {children}
    </Tag>
  );
}

export function Span({ tag: Tag = 'span', style, children }: SpanProps) {
  return <Tag {...spanProps(style)}>{children}</Tag>;
}

export function Link({ href, style, children }: ElementProps & { href: string }) {
  const { hrefAttrs, onPress } = linkProps(href);
  return (
    <a href={href} {...hrefAttrs} onClick={onPress} {...spanProps(style)}>
      {children}
    </a>
  );
}

const reset = { border: '0 solid', boxSizing: 'border-box', margin: 0, padding: 0 } as const;
const box = {
  ...reset,
  display: 'flex',
  flexDirection: 'column',
  flexShrink: 0,
  minWidth: 0,
  minHeight: 0,
  listStyle: 'none',
} as const;
const text = {
  ...reset,
  font: '14px System',
  textAlign: 'start',
  whiteSpace: 'pre-wrap',
  wordWrap: 'break-word',
} as const;

// The defaults of `View` and `Text`. A name that ends in `$raw` compiles to one class, which every other style overrides.
const defaults = StyleSheet.create({ box$raw: box, text$raw: text });
const boxProps = createStyleResolver(defaults.box$raw);
// "Start" and "end" become left and right when a style is resolved.
const rtlBoxProps = createStyleResolver(defaults.box$raw, 'rtl');
const textProps = createStyleResolver(defaults.text$raw);
const spanProps = createStyleResolver();
