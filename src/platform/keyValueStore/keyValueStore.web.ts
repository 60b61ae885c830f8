/*
 * All tabs share local storage. When another tab hands the device to another account, this one may still hold texts
 * of the previous one, so it writes nothing more until it has restarted or claimed the device itself.
 *
 * When the user clears the browser's data, the owner's entry goes with the rest, while open tabs still hold what was
 * typed in them. They forget it before anything more is typed or saved, so that it doesn't get back on the device. What
 * is typed afterwards is kept for the same owner.
 */
import { deviceKeys, type DeviceKey } from './deviceKeys';
import type { KeyValueStore } from './keyValueStore';

const { accountFingerprint: OWNER } = deviceKeys;

function readOwner(): string | null {
  try {
    return localStorage.getItem(OWNER);
  } catch {
    // Storage is blocked, which the operation itself goes on to report.
    return null;
  }
}

let knownOwner = readOwner();
let isCleared = false;
const clearings = new EventTarget();

/** Whether another tab has noticed the clearing first, and has stored the owner again with what was typed there. */
const isOwnerBack = (event?: Event) =>
  event instanceof StorageEvent && event.key === OWNER && event.oldValue === null && knownOwner !== null;

/** Returns whether the data has been cleared since the last call. */
function noticeClearing(event?: Event): boolean {
  const wasCleared = isCleared;
  isCleared = knownOwner !== null && readOwner() === null;
  const isNews = !wasCleared && (isCleared || isOwnerBack(event));
  if (isNews) clearings.dispatchEvent(new Event('clear'));
  return isNews;
}

// Firefox doesn't tell of a clearing, so whoever comes back to the page or types finds it out.
for (const type of ['storage', 'focus', 'beforeinput']) addEventListener(type, noticeClearing, true);

function isOwnersDevice(): boolean {
  if (isCleared && knownOwner !== null) localStorage.setItem(OWNER, knownOwner);
  isCleared = false;
  return readOwner() === knownOwner;
}

async function write(key: DeviceKey, value: string | null): Promise<void> {
  // Without an owner the entry is empty. A missing one was cleared.
  if (key === OWNER) knownOwner = value ??= '';
  // A text that is being saved when a clearing is noticed was typed before it, and must not come back.
  else if (noticeClearing() || !isOwnersDevice()) return;
  if (value === null) localStorage.removeItem(key);
  else localStorage.setItem(key, value);
}

const keysStartingWith = (prefix: string) => Object.keys(localStorage).filter((key) => key.startsWith(prefix));

export const keyValueStore: KeyValueStore = {
  async get(key) {
    noticeClearing();
    return localStorage.getItem(key);
  },
  set: write,
  remove: (key) => write(key, null),
  valuesStartingWith: async (prefix) => keysStartingWith(prefix).flatMap((key) => localStorage.getItem(key) ?? []),
  async removeStartingWith(prefix) {
    for (const key of keysStartingWith(prefix)) localStorage.removeItem(key);
  },
  onCleared: (listener) => clearings.addEventListener('clear', listener),
  subscribe(listener) {
    addEventListener('storage', listener);
    return () => removeEventListener('storage', listener);
  },
};
