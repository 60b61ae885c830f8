import { useState, type ReactNode } from 'react';

/** Owners clear what an overlay shows as they close it; it keeps its last content during its closing animation instead of collapsing. */
export function useLastShown(children: ReactNode, visible: boolean): ReactNode {
  const [last, setLast] = useState({ children });
  if (visible && last.children !== children) setLast({ children });
  return visible ? children : last.children;
}
