import type { LegendListRef } from '@legendapp/list/react-native';
import { createContext, useCallback, useContext, useLayoutEffect, useRef, type RefObject } from 'react';
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native';
import { MESSAGE_LIST_BOTTOM_PADDING } from '@/core/message-list/scrollRules';
import { onNextFrame } from '@/platform/wait';

/** Called without a place when the part has gone before it was laid out. */
type Reveal = (part?: LayoutRectangle) => void;

/** Called before the list grows by a new part of a row. The result brings that part into view, or does nothing. */
type PrepareReveal = (rowKey: string) => Reveal;

export const PrepareRevealContext = createContext<PrepareReveal>(() => () => {});

/** The list's side. It stays where it is for those who read further up, or a newer message. */
export function usePrepareReveal(
  list: RefObject<LegendListRef | null>,
  /** How many parts the list is on its way to. A second picture may come while it is, and far from its end. */
  revealsRef: RefObject<number>,
  isElsewhere: () => boolean,
  onArrival: () => void,
): PrepareReveal {
  const scrollTo = useCallback(
    async (rowKey: string, { y }: LayoutRectangle) => {
      const state = list.current?.getState();
      const index = state?.indexByKey(rowKey);
      if (!state || index === undefined || index < state.data.length - 1) return;
      await list.current?.scrollIndexIntoView({
        index,
        itemOffset: y,
        // What follows in the row comes into view too, as far as there is room.
        itemLength: state.sizeAtIndex(index) - y,
        viewportMargin: { end: MESSAGE_LIST_BOTTOM_PADDING },
      });
    },
    [list],
  );

  return useCallback(
    (rowKey) => {
      if (revealsRef.current === 0 && isElsewhere()) return () => {};
      revealsRef.current += 1;
      const arrive = () => {
        revealsRef.current -= 1;
        onArrival();
      };
      // Only by the next frame does a phone's list reach as far as its new content.
      return (part) => (part ? onNextFrame(() => void scrollTo(rowKey, part).finally(arrive)) : arrive());
    },
    [scrollTo, revealsRef, isElsewhere, onArrival],
  );
}

/** The row's side: returns the `onLayout` of a part that stands directly in the row, and is revealed if it `isNew`. */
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
