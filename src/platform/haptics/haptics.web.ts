import type { Haptics } from './haptics';

export const haptics: Haptics = {
  tap() {
    if ('vibrate' in navigator && navigator.userActivation?.hasBeenActive) navigator.vibrate(8);
  },
};
