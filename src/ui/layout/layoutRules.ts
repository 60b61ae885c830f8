import { BREAKPOINTS } from '@/core/navigation/breakpoints';

export type LayoutMode = 'compact' | 'wide' | 'extraWide';

export const WIDE_MIN_WIDTH = 768;
export const EXTRA_WIDE_MIN_WIDTH = BREAKPOINTS.narrow;
export const SIDEBAR_WIDTH = 320;
export const CHAT_CONTENT_MAX_WIDTH = 760;
export const SETTINGS_CONTENT_MAX_WIDTH = 640;
export const SHEET_CONTENT_MAX_WIDTH = 640;
export const STUDIO_PANEL_WIDTH = 380;
export const KNOWLEDGEBASE_LIST_WIDTH = 360;
export const EDITOR_CONTENT_MAX_WIDTH = 720;
export const HEADER_CIRCLE_BUTTON_SIZE = 44;

export function resolveLayoutMode(width: number): LayoutMode {
  if (!Number.isFinite(width) || width < WIDE_MIN_WIDTH) return 'compact';
  return width >= EXTRA_WIDE_MIN_WIDTH ? 'extraWide' : 'wide';
}

export function isWideLayout(mode: LayoutMode): boolean {
  return mode !== 'compact';
}

export function isExtraWideLayout(mode: LayoutMode): boolean {
  return mode === 'extraWide';
}

type GridOptions = { minTileSize: number; gap: number; minColumns?: number; maxColumns?: number };

/** Returns as many tiles of at least `minTileSize` as fit. `minColumns` wins over both that size and `maxColumns`. */
export function resolveGridColumns(
  width: number,
  { minTileSize, gap, minColumns = 1, maxColumns = 8 }: GridOptions,
): { columns: number; tileSize: number } {
  const usable = Number.isFinite(width) ? Math.max(0, width) : 0;
  const fitting = Math.floor((usable + gap) / (minTileSize + gap));
  const columns = Math.max(minColumns, Math.min(fitting, maxColumns));
  return { columns, tileSize: Math.max(0, Math.floor((usable - gap * (columns - 1)) / columns)) };
}

export function resolveSheetHorizontalMargin(width: number, maxWidth = SHEET_CONTENT_MAX_WIDTH): number {
  return isWideLayout(resolveLayoutMode(width)) ? Math.max(0, Math.floor((width - maxWidth) / 2)) : 0;
}
