import type { ReactNode } from 'react';

/** An area by which a sheet can be dragged. On a device the whole sheet is draggable. */
export function SheetGrip({ children }: { children: ReactNode }): ReactNode {
  return children;
}
