type Viewport = { height: number; offsetTop: number; scale: number };

/**
 * How much of a full-height layer a keyboard leaves out of sight above and below, by what the browser says of its visual
 * viewport. Safari lays the keyboard over the page and shifts the page under it; other browsers make the page lower.
 */
export function keyboardOverlap(
  layerHeight: number,
  { height, offsetTop, scale }: Viewport,
): { above: number; below: number } {
  // A zoomed page is also seen in part only, which is not a keyboard's doing.
  const covered = Math.max(0, Math.floor(layerHeight - height * scale));
  // Beyond the page's ends there is only the bounce of a scroll.
  const above = Math.min(Math.max(0, offsetTop), covered);
  return { above, below: covered - above };
}
