import type { Env } from 'markdown-it';
import { toInlineNodes } from './inlineNodes';
import { parser, type ParseOptions } from './parser';
import { toTableBlock } from './tableBlock';
import { attribute, toTokenTree, type TokenNode } from './tokenTree';
import type { HeadingLevel, MarkdownBlock } from './types';

export type ParsedMarkdown = {
  blocks: MarkdownBlock[];
  /** The line, counted from 0, on which each block begins. */
  startLines: number[];
  /** The line on which each body row, item or line of code of the first block begins. */
  partLines: number[];
  /** The text defines addresses for `[label]` links, which reach across blocks. */
  hasLinkDefinitions: boolean;
};

const HEADING_LEVELS: Record<string, HeadingLevel> = { h1: 1, h2: 2, h3: 3, h4: 4, h5: 5, h6: 6 };

export function trimTrailingNewline(text?: string): string {
  return text?.endsWith('\n') ? text.slice(0, -1) : (text ?? '');
}

function toBlock(node: TokenNode): MarkdownBlock {
  const { token, children } = node;
  switch (token.type) {
    case 'heading_open':
      return { kind: 'heading', level: HEADING_LEVELS[token.tag] ?? 6, children: toInlineNodes(children) };
    case 'fence':
    case 'code_block':
      return { kind: 'code', text: trimTrailingNewline(token.content) };
    case 'blockquote_open':
      return { kind: 'quote', children: children.map(toBlock) };
    case 'bullet_list_open':
    case 'ordered_list_open': {
      const start = token.type === 'ordered_list_open' ? Number(attribute(node, 'start') || 1) : null;
      const numbers = start === null ? [] : children.map((item) => Number(item.token.info));
      return { kind: 'list', start, numbers, items: children.map((item) => item.children.map(toBlock)) };
    }
    case 'table_open':
      return toTableBlock(node);
    case 'hr':
      return { kind: 'rule' };
    default:
      return { kind: 'paragraph', isTight: token.hidden, children: toInlineNodes(children) };
  }
}

const startLineOf = ({ token }: TokenNode) => token.map?.[0] ?? 0;

function partLinesOf(node: TokenNode): number[] {
  const { type, content } = node.token;
  if (type.endsWith('_list_open')) return node.children.map(startLineOf);
  if (type === 'table_open') return node.children[1]?.children.map(startLineOf) ?? [];
  if (type !== 'fence') return [];
  return trimTrailingNewline(content)
    .split('\n')
    .map((_, index) => startLineOf(node) + 1 + index);
}

/** CommonMark with tables and strikethrough. HTML stays text. */
export function parseMarkdown(text: string, options?: ParseOptions): ParsedMarkdown {
  const found: Env = { ...options };
  const nodes = toTokenTree(parser.parse(text, found));
  return {
    blocks: nodes.map(toBlock),
    startLines: nodes.map(startLineOf),
    partLines: nodes[0] ? partLinesOf(nodes[0]) : [],
    hasLinkDefinitions: found.references !== undefined,
  };
}
