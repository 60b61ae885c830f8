import { defineFake } from '@/platform/fakes';
import type { SessionChange, BrowserTabs } from './browserTabs';

const listeners = new Set<(change: SessionChange) => void>();
const ownName = crypto.randomUUID();

/** The tab that has each place. It isn't reset, since the tabs go on from test to test. */
export const fakePlaces = { taken: new Map<string, string>() };

export const fakeBrowserTabs = defineFake(() => ({
  announced: [] as SessionChange[],
  restarts: 0,
  chat: null as string | null,
  /** The other tabs that are closed. */
  closed: new Set<string>(),
  /** The last task of each lock's name. */
  locks: new Map<string, Promise<unknown>>(),
  /** Stands for another tab that holds the lock. */
  whileWaitingForLock: undefined as (() => Promise<void>) | undefined,
  receive(change: SessionChange) {
    for (const listener of Array.from(listeners)) listener(change);
  },
}));

export const browserTabs: BrowserTabs = {
  announce: (change) => void fakeBrowserTabs.announced.push(change),
  subscribe(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  async exclusively(name, task) {
    await fakeBrowserTabs.whileWaitingForLock?.();
    const result = Promise.resolve(fakeBrowserTabs.locks.get(name)).then(task);
    fakeBrowserTabs.locks.set(
      name,
      result.catch(() => undefined),
    );
    return result;
  },
  ownName: () => ownName,
  isOpen: async (name) => !fakeBrowserTabs.closed.has(name),
  most: 3,
  async claim(places) {
    const { taken } = fakePlaces;
    const free = places.find((place) => (taken.get(place) ?? ownName) === ownName);
    for (const [place, tab] of free ? taken : []) if (tab === ownName) taken.delete(place);
    if (free) taken.set(free, ownName);
    return free;
  },
  recallChat: () => fakeBrowserTabs.chat,
  rememberChat: (id) => void (fakeBrowserTabs.chat = id),
  restart: () => void (fakeBrowserTabs.restarts += 1),
};
