import { useRef, useState } from 'react';
import { failureText } from '@/i18n/failureText';

export type SaveFailure = ReturnType<typeof useSaveFailure>;

/** The message of the latest save, when that failed. A later save replaces what an earlier one sent, and its failure. */
export function useSaveFailure(fallback: string) {
  const [message, setMessage] = useState<string | null>(null);
  const latest = useRef<Promise<unknown>>(null);

  const watch = (save: Promise<unknown>) => {
    latest.current = save;
    setMessage(null);
    save.catch((error: unknown) => {
      if (latest.current === save) setMessage(failureText(error, fallback));
    });
  };

  return { message, watch };
}
