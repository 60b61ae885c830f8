import type { SystemBrowser } from './systemBrowser';

export const systemBrowser: SystemBrowser = {
  // A messenger's own browser may follow links and refuse `window.open`.
  async open(href) {
    Object.assign(document.createElement('a'), { href, target: '_blank', rel: 'noopener noreferrer' }).click();
  },
};
