import type { ReactNode } from 'react';

/** In a browser the page's body is the host, and the sheet library stays out of the bundle. */
export function SheetHost({ children }: { children: ReactNode }) {
  return children;
}
