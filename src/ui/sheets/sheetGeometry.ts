/** A percentage of the height that a sheet can take, as in "50%", or a height in points. */
export type SnapPoint = string | number;

export const SHEET_CORNER_RADIUS = 24;
export const SHEET_DEFAULT_SNAP_INDEX = 0;
export const SHEET_DEFAULT_SNAP_HEIGHT_RATIO = 0.5;
export const SHEET_TOP_MARGIN = 12;
export const SHEET_SCROLL_CONTENT_PADDING = 32;
export const SHEET_DEFAULT_SNAP_POINTS: readonly SnapPoint[] = ['50%', '100%'];
export const SHEET_HANDLE_SIZE = { width: 40, height: 4 };
export const SHEET_BACKDROP_OPACITY = 0.5;

// On a device only a vertical drag moves the sheet, which would otherwise take a sideways one away from a slider in it.
export const DRAG_STARTS_AT: [number, number] = [-8, 8];
export const DRAG_IS_SIDEWAYS_AT: [number, number] = [-16, 16];

const MIN_HEIGHT = 120;
/** Under this height a sheet has no room for its rows below its header. */
const MIN_OPENING_HEIGHT = 360;
const DEFAULT_BODY_CAP = 720;
/** How far under its lowest stop a sheet has to be pulled to close. */
const PULL_TO_CLOSE_DISTANCE = 64;

export function computeMaxExpandedSnap(windowHeight: number, topInset: number): number {
  return Math.max(MIN_HEIGHT, windowHeight - topInset - SHEET_TOP_MARGIN);
}

export function resolveSnapPoints(snapPoints?: readonly SnapPoint[], windowHeight?: number, topInset = 0): SnapPoint[] {
  const fullHeight = windowHeight === undefined ? '100%' : computeMaxExpandedSnap(windowHeight, topInset);
  const points = snapPoints?.length ? snapPoints : SHEET_DEFAULT_SNAP_POINTS;
  return points.map((point) => (point === '100%' ? fullHeight : point));
}

/** The cap for a sheet's scrolling area; `reserved` is the height of its fixed parts, such as a header. */
export function computeSheetBodyMaxHeight(
  windowHeight: number,
  reserved = 0,
  ratio = SHEET_DEFAULT_SNAP_HEIGHT_RATIO,
  cap = DEFAULT_BODY_CAP,
): number {
  return Math.max(MIN_HEIGHT, Math.min(windowHeight * ratio, cap) - reserved);
}

/** For the content of a snap sheet's own scroll view. */
export function sheetScrollContentPadding(bottomInset: number): { paddingBottom: number } {
  return { paddingBottom: SHEET_SCROLL_CONTENT_PADDING + bottomInset };
}

export function sheetAutoContentPadding(bottomInset: number): { paddingBottom: number } {
  return sheetScrollContentPadding(bottomInset);
}

export function snapPointHeight(point: SnapPoint, availableHeight: number): number {
  return typeof point === 'number' ? point : Math.round((Number.parseFloat(point) / 100) * availableHeight);
}

/** The stop at which a sheet opens: the wanted one, or in a low window the tallest. */
export function resolveOpeningIndex(stops: readonly SnapPoint[], wanted: number, availableHeight: number): number {
  const stop = stops[wanted];
  const isRoomy = typeof stop === 'number' || (stop && snapPointHeight(stop, availableHeight) >= MIN_OPENING_HEIGHT);
  return isRoomy ? wanted : stops.length - 1;
}

/** Returns where a sheet released at `height` goes: to the index of the nearest stop, or closed. */
export function resolveSheetRelease(stops: readonly number[], height: number, canClose: boolean): number | 'close' {
  if (canClose && height < Math.min(...stops) - PULL_TO_CLOSE_DISTANCE) return 'close';
  const distances = stops.map((stop) => Math.abs(stop - height));
  return distances.indexOf(Math.min(...distances));
}
