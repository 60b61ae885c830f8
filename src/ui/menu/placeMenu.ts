export type Size = { width: number; height: number };
export type Rect = Size & { x: number; y: number };

/** Which edge of its anchor a menu lines up with. */
export type MenuAlign = 'start' | 'end';

const ANCHOR_GAP = 4;
const TALL_ANCHOR = 240;

const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(value, max));

/** The edges of a tall anchor, such as a pasted page of text, are far from the finger or off the screen. */
export function narrowToPress(anchor: Rect, pressY: number | undefined): Rect {
  return anchor.height > TALL_ANCHOR && pressY ? { ...anchor, y: pressY, height: 0 } : anchor;
}

/** Under the anchor where there is room, else above it, else over it; always inside `bounds`. */
export function placeMenu(anchor: Rect, menu: Size, bounds: Rect, align: MenuAlign): { left: number; top: number } {
  const lowestTop = bounds.y + bounds.height - menu.height;
  const below = anchor.y + anchor.height + ANCHOR_GAP;
  const above = anchor.y - ANCHOR_GAP - menu.height;
  const top = below > lowestTop && above >= bounds.y ? above : below;
  const left = align === 'start' ? anchor.x : anchor.x + anchor.width - menu.width;
  return {
    left: clamp(left, bounds.x, bounds.x + bounds.width - menu.width),
    top: clamp(top, bounds.y, lowestTop),
  };
}
