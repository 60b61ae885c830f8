import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { TextDirection } from '@/core/markdown/textDirection';
import type { HeadingLevel } from '@/core/markdown/types';

/*
 * Markdown is built from elements with the names of HTML. A browser renders them as such, so that a copied answer keeps
 * its lists and tables; a phone renders views and texts with the matching roles.
 */

export const BOX_ROLES = {
  ul: 'list',
  ol: 'list',
  li: 'listitem',
  table: 'table',
  thead: 'rowgroup',
  tbody: 'rowgroup',
  tr: 'row',
  hr: 'separator',
  blockquote: undefined,
  pre: undefined,
  div: undefined,
} as const;

type TextTag = 'p' | 'div' | `h${HeadingLevel}` | 'th' | 'td';

export const TEXT_ROLES: Partial<Record<TextTag, 'columnheader' | 'cell'>> = { th: 'columnheader', td: 'cell' };

export type ElementProps = { style?: StyleProp<TextStyle>; children?: ReactNode };

export type BodyProps = { isTranslatable?: boolean; children?: ReactNode };

export type BoxProps = ElementProps & {
  tag?: keyof typeof BOX_ROLES;
  direction?: TextDirection;
  /** The number of an ordered list's item. */
  value?: number;
  /** Makes it one element for a phone's screen reader. */
  spokenText?: string;
};

export type TextBlockProps = ElementProps & {
  tag?: TextTag;
  direction?: TextDirection;
  /** The bullet or number of a list's item. */
  isMarker?: boolean;
  /** What a phone's screen reader says in place of the text. */
  spokenText?: string;
  /** A phone's screen reader says it with another text. */
  isSilent?: boolean;
};

export type SpanProps = ElementProps & { tag?: 'strong' | 'em' | 's' | 'code' | 'span' };
