import type { Token } from 'markdown-it';

export type TokenNode = { token: Token; children: TokenNode[] };

/** Emphasis can be nested without end; thousands of levels would overflow the stack when they are rendered. */
const MAX_DEPTH = 40;

/** The parser gives a flat run of opening and closing tokens; this nests what stands between each pair. */
export function toTokenTree(tokens: readonly Token[]): TokenNode[] {
  const roots: TokenNode[] = [];
  const open: TokenNode[] = [];
  for (const token of tokens) {
    if (token.nesting === -1) {
      open.pop();
      continue;
    }
    const node = { token, children: token.children ? toTokenTree(token.children) : [] };
    const parent = open[Math.min(open.length, MAX_DEPTH) - 1];
    (parent?.children ?? roots).push(node);
    if (token.nesting === 1) open.push(node);
  }
  return roots;
}

export function attribute({ token }: TokenNode, name: string): string {
  return String(token.attrGet(name) ?? '');
}
