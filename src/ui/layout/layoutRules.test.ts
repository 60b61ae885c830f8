import { expect, test } from 'vitest';
import { resolveGridColumns, resolveLayoutMode, resolveSheetHorizontalMargin } from './layoutRules';

test.each([
  [-1, 'compact', 0],
  [NaN, 'compact', 0],
  [Infinity, 'compact', 0],
  [767.9, 'compact', 0],
  [768, 'wide', 64],
  [1099, 'wide', 229],
  [1100, 'extraWide', 230],
])('a window %d wide is %s, with %d beside a sheet', (width, mode, margin) => {
  expect(resolveLayoutMode(width)).toBe(mode);
  expect(resolveSheetHorizontalMargin(width)).toBe(margin);
});

test('a sheet that may be wider than the window gets no negative margin', () => {
  expect(resolveSheetHorizontalMargin(800, 900)).toBe(0);
});

test.each([
  { width: 800, maxColumns: 6, columns: 5, tileSize: 153 },
  { width: 1200, maxColumns: 6, columns: 6, tileSize: 193 },
  { width: 300, maxColumns: 6, columns: 3, tileSize: 94 },
  { width: NaN, maxColumns: 6, columns: 3, tileSize: 0 },
  { width: 800, maxColumns: 2, columns: 3, tileSize: 261 },
])('a grid $width wide with at most $maxColumns columns has $columns', ({ width, maxColumns, ...grid }) => {
  expect(resolveGridColumns(width, { minTileSize: 140, gap: 8, minColumns: 3, maxColumns })).toEqual(grid);
});
