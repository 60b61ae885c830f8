import type { SystemBrowser } from './systemBrowser';

export const systemBrowser: SystemBrowser = {
  async open(url) {
    window.open(url, '_blank', 'noopener,noreferrer');
  },
};
