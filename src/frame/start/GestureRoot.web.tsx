import type { ReactNode } from 'react';

/** A browser needs no root for gestures, and the library would add a megabyte to the first load. */
export function GestureRoot({ children }: { children: ReactNode }) {
  return children;
}
