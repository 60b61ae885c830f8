import type { LegendListRef } from '@legendapp/list/react-native';
import { createContext, useCallback, useContext, useLayoutEffect, useRef, type RefObject } from 'react';
import type { LayoutChangeEvent, LayoutRectangle } from 'react-native';
import { MESSAGE_LIST_BOTTOM_PADDING } from '@/core/message-list/scrollRules';
import { onNextFrame } from '@/platform/wait';

/** The list counts without its own padding, and a part that ends right at the edge looks cut off. */
const MARGIN = MESSAGE_LIST_BOTTOM_PADDING;

type Reveal = (part: LayoutRectangle) => void;

/** Called before the list grows by a new part of a row. The result brings that part into view, or does nothing. */
type PrepareReveal = (rowKey: string) => Reveal;

export const PrepareRevealContext = createContext<PrepareReveal>(() => () => {});

/** The list's side. It goes to its end, but not past the part's start, and stays for those who read further up. */
export function usePrepareReveal(list: RefObject<LegendListRef | null>, isElsewhere: () => boolean): PrepareReveal {
  return useCallback(
    (rowKey) => {
      if (isElsewhere()) return () => {};
      return ({ y, height }) =>
        // Only by then does a phone's list reach as far as its new content.
        onNextFrame(() => {
          const state = list.current?.getState();
          const rowStart = state?.positionByKey(rowKey);
          if (!state || rowStart === undefined) return;
          const [start, end] = [rowStart + y, rowStart + y + height + MARGIN];
          if (end <= state.scroll + state.scrollLength) return;
          void list.current?.scrollToOffset({
            offset: Math.min(start, state.contentLength - state.scrollLength),
            animated: true,
          });
        });
    },
    [list, isElsewhere],
  );
}

/** The row's side: returns the `onLayout` of a part that stands directly in the row, and is revealed if it `isNew`. */
export function useRevealed(rowKey: string, isNew: boolean): (event: LayoutChangeEvent) => void {
  const prepareReveal = useContext(PrepareRevealContext);
  const reveal = useRef<Reveal>(undefined);
  useLayoutEffect(() => {
    if (isNew) reveal.current = prepareReveal(rowKey);
  }, [isNew, prepareReveal, rowKey]);

  return useCallback(({ nativeEvent }) => {
    reveal.current?.(nativeEvent.layout);
    reveal.current = undefined;
  }, []);
}
