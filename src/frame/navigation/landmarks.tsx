import type { ReactNode } from 'react';

/** Landmarks exist in a browser only. */
export function MainLandmark({ children }: { children: ReactNode }): ReactNode {
  return children;
}
