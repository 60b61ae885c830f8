import { useCallback, useEffect, useState } from 'react';

/** A browser reports no leave for what moves away from under the pointer, as the row of a chat does that gets pinned. */
export function useHoverable() {
  const [element, setElement] = useState<Element | null>(null);
  const onHoverIn = useCallback(({ target }: Event) => setElement(target instanceof Element ? target : null), []);
  const onHoverOut = useCallback(() => setElement(null), []);

  useEffect(() => {
    if (!element) return undefined;
    const check = ({ target }: Event) => {
      if (!(target instanceof Node && element.contains(target))) setElement(null);
    };
    document.addEventListener('pointerover', check, true);
    return () => document.removeEventListener('pointerover', check, true);
  }, [element]);
  return { hovered: element !== null, onHoverIn, onHoverOut };
}
