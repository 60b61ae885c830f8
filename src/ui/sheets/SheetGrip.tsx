import type { ReactNode } from 'react';

/** A part of a sheet by which it can be pulled. On a device the whole sheet is. */
export function SheetGrip({ children }: { children: ReactNode }): ReactNode {
  return children;
}
