import { defineFake } from '@/platform/fakes';
import type { Share, SharedText } from './share';

export const fakeShare = defineFake(() => ({ available: true, fails: false, shared: [] as SharedText[] }));

export const share: Share = {
  canShareText: () => fakeShare.available,
  async shareText(content) {
    if (fakeShare.fails) throw new Error('The share sheet could not be opened.');
    fakeShare.shared.push(content);
  },
};
