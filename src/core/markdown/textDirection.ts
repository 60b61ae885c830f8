import { RIGHT_TO_LEFT } from '@/core/values/rightToLeft';
import { inlineText } from './inlineNodes';
import type { InlineNode, MarkdownBlock } from './types';

export type TextDirection = 'ltr' | 'rtl';

/** Letters that have a direction. Digits, punctuation and emoji take that of their neighbours. */
const LETTER = /[A-Za-z\u00c0-\u00d6\u00d8-\u00f6\u00f8-\u02b8\u0370-\u1fff\u2c00-\ud7ff\uf900-\ufdff\ufe70-\ufefc]/;

/**
 * The direction of the first part that has one. Where the text `around` runs from right to left, a single part that
 * does so is enough.
 */
function directionOfParts<Part>(
  parts: Iterable<Part>,
  around: TextDirection,
  directionOfPart: (part: Part) => TextDirection | undefined,
): TextDirection | undefined {
  let first: TextDirection | undefined;
  for (const part of parts) {
    const direction = directionOfPart(part);
    if (direction === 'rtl' || (direction && around === 'ltr')) return direction;
    first ??= direction;
  }
  return first;
}

/**
 * The direction of the first letter, as browsers and phones decide it. But a text from right to left may begin with a
 * foreign name. Such a text is "rtl" if what is `around` it is, and else undefined, like one without letters.
 */
export function directionOfText(nodes: readonly InlineNode[], around: TextDirection): TextDirection | undefined {
  const text = inlineText(nodes);
  const [first] = LETTER.exec(text) ?? [];
  if (!first) return undefined;
  if (!RIGHT_TO_LEFT.test(text)) return 'ltr';
  return around === 'rtl' || RIGHT_TO_LEFT.test(first) ? 'rtl' : undefined;
}

const FIRST_WORDS = 6;

/**
 * "Docker - איך מתקינים?" is Hebrew, "What does שלום mean?" isn't: unless the first letter tells, most of the first words
 * do. Pasted text may follow them, in any language.
 */
export function directionOfQuestion(text: string): TextDirection | undefined {
  const [firstLine = ''] = text.split('\n', 1);
  const directions = firstLine.split(' ', FIRST_WORDS).flatMap((word) => directionOfText([word], 'ltr') ?? []);
  const isRtl = directions.filter((direction) => direction === 'rtl').length > directions.length / 2;
  return directionOfText([text], isRtl ? 'rtl' : 'ltr');
}

export function directionOfBlocks(blocks: readonly MarkdownBlock[], around: TextDirection): TextDirection | undefined {
  return directionOfParts(blocks, around, (block) => {
    switch (block.kind) {
      case 'paragraph':
      case 'heading':
        return directionOfText(block.children, around);
      case 'quote':
        return directionOfBlocks(block.children, around);
      case 'list':
        return directionOfParts(block.items, around, (item) => directionOfBlocks(item, around));
      case 'table':
        // With `around` in place of "ltr", a later row could change the direction of a growing table.
        return directionOfParts([block.header, ...block.rows], 'ltr', (row) =>
          directionOfParts(row, around, (cell) => directionOfText(cell, around)),
        );
      default:
        return undefined;
    }
  });
}

/** The part whose direction is known: up to the last line from right to left, or the end of the last code block. */
const TOLD = new RegExp(`^[^]*(?:${RIGHT_TO_LEFT.source}.*|\`\`\`(?=\\n))`);
const LONGEST_WAIT = 24;

/**
 * In a growing answer from right to left, a line that begins with a foreign name would stand on the left, and jump to the
 * right with the next word. So it waits for that word, or until it is longer than a name.
 */
export function withoutBegunName(text: string): string {
  const [told] = TOLD.exec(text) ?? [''];
  return text.length - told.length > LONGEST_WAIT ? text : told;
}
