export const MAX_SCALE = 4;

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
/** The content is scaled around the middle of its box, then shifted by `x` and `y`. */
export type Zoom = Point & { scale: number };

export const NOT_ZOOMED: Zoom = { scale: 1, x: 0, y: 0 };

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value));

/** Shifts the content, but never so far that it would leave a part of the box uncovered. */
export function panBy({ scale, x, y }: Zoom, by: Point, box: Size): Zoom {
  const within = (offset: number, length: number) =>
    clamp(offset, (length * (1 - scale)) / 2, (length * (scale - 1)) / 2);
  return { scale, x: within(x + by.x, box.width), y: within(y + by.y, box.height) };
}

/** What is under `focus`, measured from the box's top left corner, stays there. By default that is the middle. */
export function zoomBy(
  zoom: Zoom,
  factor: number,
  box: Size,
  focus: Point = { x: box.width / 2, y: box.height / 2 },
): Zoom {
  const scale = clamp(zoom.scale * factor, 1, MAX_SCALE);
  const shrink = 1 - scale / zoom.scale;
  const shift = { x: (focus.x - box.width / 2 - zoom.x) * shrink, y: (focus.y - box.height / 2 - zoom.y) * shrink };
  return panBy({ ...zoom, scale }, shift, box);
}
