import { useEffect, useRef } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { announcer } from '@/platform/announcer/announcer';

/** Tells a screen reader once that an answer has begun and once that it has ended; never its words. */
export function useAnswerAnnouncements(isStreaming: boolean): void {
  const { t } = useTranslation();
  const announced = useRef(false);

  useEffect(() => {
    if (announced.current === isStreaming) return;
    announced.current = isStreaming;
    announcer.announce(t(isStreaming ? 'common.chat.messages.answerStarted' : 'common.chat.messages.answerFinished'));
  }, [isStreaming, t]);
}
