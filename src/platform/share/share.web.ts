import { isAbortError } from '@/core/values/errors';
import type { Share } from './share';

export const share: Share = {
  canShareText: () => typeof navigator.share === 'function',
  async shareText({ message, url, title }) {
    try {
      await navigator.share({ text: message === url ? undefined : message, url, title });
    } catch (error) {
      if (!isAbortError(error)) throw error;
    }
  },
};
