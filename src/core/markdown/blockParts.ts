import type { MarkdownBlock } from './types';

// The parts of a block are a table's body rows, a list's items and a code block's lines.

function isTight({ items }: { items: MarkdownBlock[][] }): boolean | undefined {
  const first = items[0]?.[0];
  return first?.kind === 'paragraph' ? first.isTight : undefined;
}

/**
 * The first `kept` parts of `earlier`, followed by the parts of `later` from `from` on. Undefined when the two can't be
 * joined: one blank line anywhere in a list changes the spacing of all its items.
 */
export function joinBlockParts(
  earlier: MarkdownBlock,
  kept: number,
  later: MarkdownBlock | undefined,
  from: number,
): MarkdownBlock | undefined {
  const join = <Part>(first: Part[], second: Part[]) => [...first.slice(0, kept), ...second.slice(from)];

  if (earlier.kind === 'code' && later?.kind === 'code') {
    return { kind: 'code', text: join(earlier.text.split('\n'), later.text.split('\n')).join('\n') };
  }
  if (earlier.kind === 'list' && later?.kind === 'list') {
    const hasSameSpacing = isTight(earlier) !== undefined && isTight(earlier) === isTight(later);
    if (!hasSameSpacing) return undefined;
    return { ...later, numbers: join(earlier.numbers, later.numbers), items: join(earlier.items, later.items) };
  }
  if (earlier.kind === 'table' && later?.kind === 'table') {
    const columns = later.columns.map((column, index) => ({
      ...column,
      minWidth: Math.max(column.minWidth, earlier.columns[index]?.minWidth ?? 0),
      weight: Math.max(column.weight, earlier.columns[index]?.weight ?? 0),
    }));
    return { ...later, columns, rows: join(earlier.rows, later.rows) };
  }
  return undefined;
}
