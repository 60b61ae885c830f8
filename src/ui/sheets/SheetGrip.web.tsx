import { useContext, type CSSProperties, type PointerEvent, type ReactNode } from 'react';
import { dragArea, SheetDragContext, useSheetDrag } from './useSheetDrag.web';

export function SheetGrip({ children }: { children: ReactNode }) {
  const sheet = useContext(SheetDragContext);
  const { handlers } = useSheetDrag(sheet);
  if (!sheet) return children;

  // Capturing the pointer would take the click away from a button.
  function begin(event: PointerEvent) {
    if (event.target instanceof Element && !event.target.closest('button')) handlers.onPointerDown(event);
  }
  return (
    <div {...handlers} onPointerDown={begin} style={grip}>
      {children}
    </div>
  );
}

const grip: CSSProperties = { ...dragArea, display: 'flex', flexDirection: 'column', flex: 'none' };
