import { useEffect, useRef } from 'react';
import { isInterruptedAnswer } from '@/core/chat-turn/interruptedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { useTranslation } from '@/i18n/useTranslation';
import { announcer } from '@/platform/announcer/announcer';

const interruptedIn = (messages: readonly ChatMessage[]) => messages.filter(isInterruptedAnswer).length;

/** Tells a screen reader once that an answer has begun and once how it has ended; never its words. */
export function useAnswerAnnouncements(
  isStreaming: boolean,
  messages: readonly ChatMessage[],
  hasFailed: boolean,
): void {
  const { t } = useTranslation();
  /** How many answers were already interrupted when the one that is being written began. */
  const interruptedBefore = useRef<number>(undefined);

  useEffect(() => {
    if (isStreaming) {
      if (interruptedBefore.current !== undefined) return;
      interruptedBefore.current = interruptedIn(messages);
      return announcer.announce(t('common.chat.messages.answerStarted'));
    }
    if (interruptedBefore.current === undefined) return;
    const wasStopped = interruptedIn(messages) > interruptedBefore.current;
    interruptedBefore.current = undefined;
    // The error line speaks for itself, also below a question that wasn't sent.
    if (hasFailed || messages.at(-1)?.role === 'user') return;
    announcer.announce(t(`common.chat.messages.${wasStopped ? 'answerStopped' : 'answerFinished'}`));
  }, [isStreaming, messages, hasFailed, t]);
}
