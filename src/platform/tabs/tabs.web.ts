import type { SessionChange, Tabs } from './tabs';

const channel = new BroadcastChannel('brimora.session');

const lockOf = (tabName: string) => `brimora.tab.${tabName}`;
let ownName: string | undefined;

export const tabs: Tabs = {
  // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a channel has no target origin
  announce: (change) => channel.postMessage(change),
  subscribe(listener) {
    const onMessage = ({ data }: MessageEvent<SessionChange>) => listener(data);
    channel.addEventListener('message', onMessage);
    return () => channel.removeEventListener('message', onMessage);
  },
  // Locks exist in every secure context, and the secure store works in no other.
  exclusively: (name, task) => navigator.locks.request(`brimora.${name}`, task),
  ownName() {
    if (ownName) return ownName;
    ownName = crypto.randomUUID();
    // The browser releases the lock when the page goes, however it goes.
    void navigator.locks.request(lockOf(ownName), () => new Promise(() => {}));
    return ownName;
  },
  async isOpen(name) {
    const { held = [] } = await navigator.locks.query();
    return held.some((lock) => lock.name === lockOf(name));
  },
  // The current address may name something of the previous account.
  restart: () => location.replace('/'),
};
