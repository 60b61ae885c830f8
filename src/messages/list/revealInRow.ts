import { createContext, useCallback, useContext, useLayoutEffect, useRef } from 'react';
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native';

/** Called without a place when the part has gone before it was laid out. */
type Reveal = (part?: LayoutRectangle) => void;

/** Called before the list grows by a new part of a row. The result brings that part into view, or does nothing. */
type PrepareReveal = (rowKey: string) => Reveal;

export const PrepareRevealContext = createContext<PrepareReveal>(() => () => {});

/** Returns the `onLayout` of a part that stands directly in the row, and is revealed if it `isNew`. */
export function useRevealed(rowKey: string, isNew: boolean): (event: LayoutChangeEvent) => void {
  const prepareReveal = useContext(PrepareRevealContext);
  const reveal = useRef<Reveal>(undefined);
  useLayoutEffect(() => {
    if (!isNew) return undefined;
    reveal.current = prepareReveal(rowKey);
    return () => reveal.current?.();
  }, [isNew, prepareReveal, rowKey]);

  return useCallback(({ nativeEvent }) => {
    reveal.current?.(nativeEvent.layout);
    reveal.current = undefined;
  }, []);
}
