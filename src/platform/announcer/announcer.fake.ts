import { defineFake } from '@/platform/fakes';
import type { Announcer } from './announcer';

export const fakeAnnouncer = defineFake(() => ({ announced: [] as string[] }));

export const announcer: Announcer = {
  readsLiveRegions: true,
  announce: (text) => void fakeAnnouncer.announced.push(text),
};
