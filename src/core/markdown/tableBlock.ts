import { inlineText, toInlineNodes } from './inlineNodes';
import { attribute, type TokenNode } from './tokenTree';
import type { InlineNode, TableBlock, TableColumn, TableRow } from './types';

const MIN_COLUMN_WIDTH = 96;
/** Two such columns still fit a phone; longer texts wrap. */
const WRAPPING_COLUMN_WIDTH = 160;
const MAX_COLUMN_WIDTH = 256;
const CHARACTER_WIDTH = 8;
const CELL_PADDING = 16;
/** Widths change in steps, so that the columns of a streaming table seldom move. */
const WIDTH_STEP = 16;
const LINE_BREAK_TAG = /<br\s*\/?>/gi;

function longestOf(texts: readonly string[]): number {
  return texts.reduce((longest, text) => Math.max(longest, text.length), 0);
}

function widthFor(length: number): number {
  const width = Math.ceil((length * CHARACTER_WIDTH + CELL_PADDING) / WIDTH_STEP) * WIDTH_STEP;
  return Math.min(width, MAX_COLUMN_WIDTH);
}

/** Rows are laid out one by one, so their cells line up only when each column's width is known beforehand. */
function sizeColumn(cells: readonly string[]): Omit<TableColumn, 'align'> {
  const length = longestOf(cells);
  const longestWord = widthFor(longestOf(cells.flatMap((cell) => cell.split(/\s/))));
  const onTwoLines = Math.min(widthFor(length / 2), WRAPPING_COLUMN_WIDTH);
  const minWidth = Math.max(MIN_COLUMN_WIDTH, longestWord, onTwoLines);
  return { minWidth, weight: Math.max(minWidth, widthFor(length)) };
}

function alignmentOf(cell: TokenNode): TableColumn['align'] {
  const style = attribute(cell, 'style');
  return (['left', 'center', 'right'] as const).find((side) => style.endsWith(side));
}

/** A cell has no other way to break a line than this tag, and models use it. */
function breakLines(nodes: InlineNode[]): InlineNode[] {
  return nodes.map((node) => {
    if (typeof node === 'string') return node.replace(LINE_BREAK_TAG, '\n');
    return node.kind === 'code' ? node : { ...node, children: breakLines(node.children) };
  });
}

export function toTableBlock(table: TokenNode): TableBlock {
  const rowNodes = table.children.flatMap((section) => section.children);
  const allRows: TableRow[] = rowNodes.map((row) =>
    row.children.map((cell) => breakLines(toInlineNodes(cell.children))),
  );
  const columns = (rowNodes[0]?.children ?? []).map((headerCell, index) => ({
    align: alignmentOf(headerCell),
    ...sizeColumn(allRows.map((row) => inlineText(row[index] ?? []))),
  }));
  const [header = [], ...rows] = allRows;
  return { kind: 'table', columns, header, rows };
}
