import { RIGHT_TO_LEFT } from '@/core/values/rightToLeft';
import { inlineText } from './inlineNodes';
import type { InlineNode, MarkdownBlock } from './types';

export type TextDirection = 'ltr' | 'rtl';

/** Letters that have a direction. Digits, punctuation and emoji take that of their neighbours. */
const LETTER = /[A-Za-z\u00c0-\u00d6\u00d8-\u00f6\u00f8-\u02b8\u0370-\u1fff\u2c00-\ud7ff\uf900-\ufdff\ufe70-\ufefc]/;

function firstOf<Part>(
  parts: Iterable<Part>,
  directionOfPart: (part: Part) => TextDirection | undefined,
): TextDirection | undefined {
  for (const part of parts) {
    const direction = directionOfPart(part);
    if (direction) return direction;
  }
  return undefined;
}

/**
 * The direction of the first letter, as browsers and phones decide it. A foreign name before a text that is written from
 * right to left doesn't tell: such a text has the direction of what is `around` it. Undefined without letters.
 */
export function directionOfText(nodes: readonly InlineNode[], around: TextDirection): TextDirection | undefined {
  const text = inlineText(nodes);
  const [first] = LETTER.exec(text) ?? [];
  if (!first) return undefined;
  if (!RIGHT_TO_LEFT.test(text)) return 'ltr';
  return around === 'rtl' || RIGHT_TO_LEFT.test(first) ? 'rtl' : undefined;
}

export function directionOfBlocks(blocks: readonly MarkdownBlock[], around: TextDirection): TextDirection | undefined {
  return firstOf(blocks, (block) => {
    switch (block.kind) {
      case 'paragraph':
      case 'heading':
        return directionOfText(block.children, around);
      case 'quote':
        return directionOfBlocks(block.children, around);
      case 'list':
        return firstOf(block.items, (item) => directionOfBlocks(item, around));
      case 'table':
        return firstOf([block.header, ...block.rows], (row) =>
          firstOf([row.flat(), ...row], (text) => directionOfText(text, around)),
        );
      default:
        return undefined;
    }
  });
}

/**
 * A growing answer from right to left without a last line that is only a foreign name so far. Such a line would begin on
 * the left, and jump to the right with the next word.
 */
export function withoutLoneName(text: string): string {
  const lineStart = text.lastIndexOf('\n') + 1;
  const line = text.slice(lineStart);
  const words = line.split(/\s/).filter((word) => LETTER.test(word));
  return words.length > 2 || RIGHT_TO_LEFT.test(line) ? text : text.slice(0, lineStart);
}
