import type { LiveText } from '@/messages/types';

/** The text changes every 50 ms, so this joins two changes. Joining more saves little and makes single frames long. */
const UNSEEN_DELAY_MS = 75;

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
        if (isUnseen()) timer ??= setTimeout(report, UNSEEN_DELAY_MS);
        else report();
      });
      return () => {
        clearTimeout(timer);
        unsubscribe();
      };
    },
  };
}
