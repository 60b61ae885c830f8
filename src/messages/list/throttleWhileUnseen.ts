import type { LiveText } from '@/messages/types';

/** The text changes every 50 ms, so this saves two renders in three. Saving more makes single frames long. */
const UNSEEN_INTERVAL_MS = 150;

/** The same text, but its changes are reported less often while the place where it grows is out of view. */
export function throttleWhileUnseen({ subscribe, get }: LiveText, isUnseen: () => boolean): LiveText {
  return {
    get,
    subscribe(onChange) {
      let pause: ReturnType<typeof setTimeout> | undefined;
      let isHeldBack = false;
      function report() {
        clearTimeout(pause);
        isHeldBack = false;
        pause = setTimeout(() => {
          pause = undefined;
          if (isHeldBack) report();
        }, UNSEEN_INTERVAL_MS);
        onChange();
      }
      const unsubscribe = subscribe(() => {
        if (pause !== undefined && isUnseen()) isHeldBack = true;
        else report();
      });
      return () => {
        clearTimeout(pause);
        unsubscribe();
      };
    },
  };
}
