import { useCallback, useImperativeHandle, useLayoutEffect, useState, type Ref } from 'react';
import type { ChatMessageListHandle } from '@/messages/types';
import { createListScrolling, type Shown } from './listScrolling';

type Options = Omit<Shown, 'isPlaced'> & { handle?: Ref<ChatMessageListHandle> };

/** Tells the list's scrolling what is on the screen. */
export function useListScrolling({ handle, rows, isStreaming, onShowScrollToBottomChange }: Options) {
  const [isPlaced, setIsPlaced] = useState(false);
  const onReady = useCallback(() => setIsPlaced(true), []);
  const [scrolling] = useState(() => createListScrolling({ rows, isStreaming, isPlaced }));
  useLayoutEffect(
    () => scrolling.update({ rows, isStreaming, isPlaced, onShowScrollToBottomChange }),
    [scrolling, rows, isStreaming, isPlaced, onShowScrollToBottomChange],
  );
  useImperativeHandle(handle, () => scrolling.handle, [scrolling]);
  return { ...scrolling, listProps: { ...scrolling.listProps, onReady }, isPlaced };
}
