/*
 * All tabs share local storage. When another tab hands the device to another account, this one may still hold texts
 * of the previous one, so it writes nothing more until it has restarted or claimed the device itself.
 *
 * When the user clears the browser's data, the owner's entry goes with the rest. The app may still be open, and what is
 * typed there afterwards is kept for the same owner.
 */
import { deviceKeys, type DeviceKey } from './deviceKeys';
import type { KeyValueStore } from './keyValueStore';

function readOwner(): string | null {
  try {
    return localStorage.getItem(deviceKeys.accountFingerprint);
  } catch {
    // Storage is blocked, which the operation itself goes on to report.
    return null;
  }
}

let knownOwner = readOwner();

function isOwnersDevice(): boolean {
  if (readOwner() === null && knownOwner !== null) localStorage.setItem(deviceKeys.accountFingerprint, knownOwner);
  return readOwner() === knownOwner;
}

async function write(key: DeviceKey, value: string | null): Promise<void> {
  // Without an owner the entry is empty. A missing one was cleared.
  if (key === deviceKeys.accountFingerprint) knownOwner = value ??= '';
  else if (!isOwnersDevice()) return;
  if (value === null) localStorage.removeItem(key);
  else localStorage.setItem(key, value);
}

const keysStartingWith = (prefix: string) => Object.keys(localStorage).filter((key) => key.startsWith(prefix));

export const keyValueStore: KeyValueStore = {
  get: async (key) => localStorage.getItem(key),
  set: write,
  remove: (key) => write(key, null),
  valuesStartingWith: async (prefix) => keysStartingWith(prefix).flatMap((key) => localStorage.getItem(key) ?? []),
  async removeStartingWith(prefix) {
    for (const key of keysStartingWith(prefix)) localStorage.removeItem(key);
  },
};
