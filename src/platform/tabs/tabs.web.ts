import type { SessionChange, Tabs } from './tabs';

const channel = new BroadcastChannel('brimora.session');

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
  // The current address may name something of the previous account.
  restart: () => location.replace('/'),
};
