export type Span = { top: number; bottom: number };

/** How far a page has to scroll down, or up if negative, to show `part` in `room`. The start of a long part counts. */
export function scrollDistance(part: Span, room: Span): number {
  const toStart = part.top - room.top;
  return toStart < 0 ? toStart : Math.max(0, Math.min(toStart, part.bottom - room.bottom));
}
