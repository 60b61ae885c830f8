import { defineFake } from '@/platform/fakes';
import type { SystemBrowser } from './systemBrowser';

export const fakeSystemBrowser = defineFake(() => ({ opened: [] as string[], fails: false }));

export const systemBrowser: SystemBrowser = {
  async open(url) {
    if (fakeSystemBrowser.fails) throw new Error('No app can open this address.');
    fakeSystemBrowser.opened.push(url);
  },
};
