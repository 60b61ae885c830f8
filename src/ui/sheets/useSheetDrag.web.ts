import { createContext, useRef, type CSSProperties, type PointerEvent } from 'react';

/** Both callbacks receive the distance dragged downwards, which is negative for a drag up. */
export type SheetDrag = { onDrag: (distance: number) => void; onRelease: (distance: number) => void };

export const SheetDragContext = createContext<SheetDrag | null>(null);

/** A pointer that moves less than this still clicks. */
const DRAG_THRESHOLD = 4;

/** The style of what takes the drag. Safari knows only the prefixed name. */
export const dragArea: CSSProperties = { touchAction: 'none', userSelect: 'none', WebkitUserSelect: 'none' };

export function useSheetDrag(sheet: SheetDrag | null) {
  const startY = useRef<number | null>(null);
  const dragged = useRef(false);

  const begin = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId);
    startY.current = event.clientY;
    dragged.current = false;
  };
  const move = (event: PointerEvent) => {
    if (startY.current === null) return;
    const distance = event.clientY - startY.current;
    dragged.current ||= Math.abs(distance) > DRAG_THRESHOLD;
    if (dragged.current) sheet?.onDrag(distance);
  };
  const end = (event: PointerEvent) => {
    if (startY.current !== null && dragged.current) {
      sheet?.onRelease(event.type === 'pointercancel' ? 0 : event.clientY - startY.current);
    }
    startY.current = null;
  };

  return {
    handlers: { onPointerDown: begin, onPointerMove: move, onPointerUp: end, onPointerCancel: end },
    wasDragged: () => dragged.current,
  };
}
