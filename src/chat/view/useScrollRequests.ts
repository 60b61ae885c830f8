import { useContext, useEffect, useRef, type RefObject } from 'react';
import { Platform } from 'react-native';
import type { ViewRequest } from '@/chat/state/screenState';
import type { ChatMessageListHandle } from '@/messages/types';
import { InSightContext } from '@/ui/layout/InSightContext';
import { useSteadyCallback } from '@/ui/useSteadyCallback';
import { useViewRequest } from './useViewRequest';

/** A list that comes back into sight measures the rows that it got meanwhile. */
const MEASURING_MS = 100;
/** A jump may still be under way when another screen covers the list. */
const JUMP_MS = 500;

/**
 * Scrolls the list where the chat's flows ask for it. In a browser a covered list can't scroll, and catches up when it
 * is back in sight.
 */
export function useScrollRequests(
  list: RefObject<ChatMessageListHandle | null>,
  { conversationId, isFarFromEnd }: { conversationId: string | null; isFarFromEnd: boolean },
): void {
  const isScrollable = useContext(InSightContext) || Platform.OS !== 'web';
  const missed = useRef<ViewRequest>(undefined);
  const jumpedAtMs = useRef(-Infinity);

  // Whoever reads further up, as in a long answer that has just been finished, stays there.
  const followToEnd = useSteadyCallback(() => !isFarFromEnd && list.current?.scrollToEnd());
  useViewRequest('scrollToEnd', () => {
    if (isScrollable) followToEnd();
    else missed.current ??= 'scrollToEnd';
  });
  useViewRequest('jumpToNewest', () => {
    if (!isScrollable) missed.current = 'jumpToNewest';
    else list.current?.jumpToNewest();
    jumpedAtMs.current = performance.now();
  });

  // Another chat opens at its end.
  useEffect(() => void (missed.current = undefined), [conversationId]);
  useEffect(() => {
    if (!isScrollable) {
      if (performance.now() - jumpedAtMs.current < JUMP_MS) missed.current = 'jumpToNewest';
      return undefined;
    }
    const request = missed.current;
    missed.current = undefined;
    if (!request) return undefined;
    // The answer to a question that went out meanwhile may have ended, and is read from its start.
    const catchUp = request === 'jumpToNewest' ? () => list.current?.showLastMessage() : followToEnd;
    const timer = setTimeout(catchUp, MEASURING_MS);
    return () => clearTimeout(timer);
  }, [isScrollable, list, followToEnd]);
}
