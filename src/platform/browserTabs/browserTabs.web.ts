import type { SessionChange, BrowserTabs } from './browserTabs';

const channel = new BroadcastChannel('brimora.session');

const lockOf = (tabName: string) => `brimora.tab.${tabName}`;
let ownName: string | undefined;

/** The page that follows may look for this lock before this page is gone, so leaving the page releases it. */
const holdName = (name: string) =>
  navigator.locks.request(
    lockOf(name),
    () => new Promise((leave) => addEventListener('pagehide', leave, { once: true })),
  );

/** Session storage outlasts a reload, and is copied into a duplicated tab. */
const PLACE = 'brimora.tab.place';
const CHAT = 'brimora.tab.chat';
let own: { place: string; leave: () => void } | undefined;
// The page that follows a reload may look for its place before this one is gone.
addEventListener('pagehide', () => own?.leave());
/** The browser may bring this page back as it was. It has heard nothing of the other tabs, and one may have its place. */
async function comeBack(): Promise<void> {
  if (ownName) void holdName(ownName);
  if (own && !(await tryPlace(own.place))) location.reload();
  else channel.dispatchEvent(new MessageEvent<SessionChange>('message', { data: 'notStored' }));
}
addEventListener('pageshow', ({ persisted }) => void (persisted && comeBack()));

/** Returns whether no other tab has the place, which is this one's from then on. */
function tryPlace(place: string): Promise<boolean> {
  return new Promise((resolve) => {
    function keep(lock: Lock | null): Promise<void> | undefined {
      resolve(lock !== null);
      if (!lock) return undefined;
      own?.leave();
      sessionStorage.setItem(PLACE, place);
      return new Promise((leave) => (own = { place, leave }));
    }
    navigator.locks.request(lockOf(place), { ifAvailable: true }, keep).catch(() => resolve(false));
  });
}

async function locksOfTabs(): Promise<(string | undefined)[]> {
  const { held = [] } = await navigator.locks.query();
  return held.map(({ name }) => name);
}

export const browserTabs: BrowserTabs = {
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
    void holdName(ownName);
    return ownName;
  },
  isOpen: async (name) => (await locksOfTabs()).includes(lockOf(name)),
  most: 20,
  async claim(places) {
    if (own && own.place === places[0]) return own.place;
    const former = own ? null : sessionStorage.getItem(PLACE);
    const taken = await locksOfTabs();
    for (const place of former ? [former, ...places] : places) {
      if (place === own?.place || (!taken.includes(lockOf(place)) && (await tryPlace(place)))) return place;
    }
    return undefined;
  },
  recallChat: () => sessionStorage.getItem(CHAT),
  rememberChat: (id) => sessionStorage.setItem(CHAT, id),
  restart() {
    sessionStorage.removeItem(CHAT);
    // The current address may name something of the previous account, too.
    location.replace('/');
  },
};
