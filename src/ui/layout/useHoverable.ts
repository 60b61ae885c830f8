import { useCallback, useState } from 'react';

/** Whether a pointer rests on a pressable; hand it the two handlers. */
export function useHoverable() {
  const [hovered, setHovered] = useState(false);
  const onHoverIn = useCallback(() => setHovered(true), []);
  const onHoverOut = useCallback(() => setHovered(false), []);
  return { hovered, onHoverIn, onHoverOut };
}
