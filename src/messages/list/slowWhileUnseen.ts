import type { LiveText } from '@/messages/types';

/** Short enough that a reader who scrolls down to the growing end finds it moving. */
const UNSEEN_INTERVAL_MS = 150;

/** The same text, but its changes are reported less often while the place where it grows is out of view. */
export function slowWhileUnseen({ subscribe, get }: LiveText, isUnseen: () => boolean): LiveText {
  return {
    get,
    subscribe(onChange) {
      let timer: ReturnType<typeof setTimeout> | undefined;
      function report() {
        clearTimeout(timer);
        timer = undefined;
        onChange();
      }
      const unsubscribe = subscribe(() => {
        if (isUnseen()) timer ??= setTimeout(report, UNSEEN_INTERVAL_MS);
        else report();
      });
      return () => {
        clearTimeout(timer);
        unsubscribe();
      };
    },
  };
}
