type Span = { x: number; width: number };

/** How much of its neighbour stays in view beside a chip, to show that the row goes on there. */
const NEIGHBOUR = 24;

/** Returns where a row has to scroll to so that the whole chip is in view, or undefined if it is. */
export function offsetToShow(chip: Span, view: Span): number | undefined {
  if (chip.x < view.x) return Math.max(0, chip.x - NEIGHBOUR);
  const end = chip.x + chip.width;
  return end > view.x + view.width ? end + NEIGHBOUR - view.width : undefined;
}
