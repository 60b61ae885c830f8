import { inlineText } from './inlineNodes';
import type { InlineNode, MarkdownBlock } from './types';

export type TextDirection = 'ltr' | 'rtl';

/** Letters that have a direction. Digits, punctuation and emoji take that of their neighbours. */
const LETTER = /[A-Za-z\u00c0-\u02b8\u0370-\u1fff\u2c00-\ud7ff\uf900-\ufdff\ufe70-\ufefc]/;
const RIGHT_TO_LEFT = /[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/;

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
 * The direction of the first letter, as browsers and phones decide it. Undefined where the surroundings decide: without
 * letters, and for a foreign name before a text that is written from right to left.
 */
export function directionOfText(nodes: readonly InlineNode[]): TextDirection | undefined {
  const text = inlineText(nodes);
  const [first] = LETTER.exec(text) ?? [];
  if (!first) return undefined;
  if (!RIGHT_TO_LEFT.test(text)) return 'ltr';
  return RIGHT_TO_LEFT.test(first) ? 'rtl' : undefined;
}

export function directionOfBlocks(blocks: readonly MarkdownBlock[]): TextDirection | undefined {
  return firstOf(blocks, (block) => {
    switch (block.kind) {
      case 'paragraph':
      case 'heading':
        return directionOfText(block.children);
      case 'quote':
        return directionOfBlocks(block.children);
      case 'list':
        return firstOf(block.items, directionOfBlocks);
      case 'table':
        return firstOf([block.header, ...block.rows], (row) => firstOf(row, directionOfText));
      default:
        return undefined;
    }
  });
}
