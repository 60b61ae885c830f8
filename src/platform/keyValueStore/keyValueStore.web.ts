/*
 * All tabs share local storage. When another tab hands the device to another account, this one may still hold texts
 * of the previous one, so it writes nothing more until it has restarted or claimed the device itself.
 *
 * The user may clear the browser's data while the app is open, and what was typed has to outlast that. So while a
 * session runs, each tab puts back the entries that it has read or written, unless the device has another owner by
 * then. It notices by the mark, which is gone, or is a new one. The owner's entry is emptied but never removed: if it is
 * missing, it was cleared with the rest.
 */
import { deviceKeys, type DeviceKey } from './deviceKeys';
import type { KeyValueStore } from './keyValueStore';

const { accountFingerprint: OWNER, storageMark: MARK } = deviceKeys;

function readQuietly(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    // Storage is blocked, which the operation itself goes on to report.
    return null;
  }
}

function writeMark(): string | null {
  try {
    localStorage.setItem(MARK, `${Date.now()}`);
  } catch {
    // Storage is full or blocked. Without a mark nothing is put back.
  }
  return readQuietly(MARK);
}

let knownOwner = readQuietly(OWNER);
let knownMark = readQuietly(MARK) ?? writeMark();
/** The entries that this tab has read or written, while a session may run. */
let held: Map<string, string> | undefined = new Map();

function putBackIfCleared(): void {
  const mark = readQuietly(MARK);
  if (mark === knownMark) return;
  knownMark = mark ?? writeMark();
  if (!held) knownOwner = readQuietly(OWNER);
  else if (knownOwner !== null && readQuietly(OWNER) === null) localStorage.setItem(OWNER, knownOwner);
  if (!held || readQuietly(OWNER) !== knownOwner) return;
  for (const [key, value] of held) if (localStorage.getItem(key) === null) localStorage.setItem(key, value);
}

function hold(key: string, value: string | null): void {
  if (value === null) held?.delete(key);
  else held?.set(key, value);
}

/** Or this tab would put back what another one has changed since, such as a message that was sent. */
addEventListener('storage', ({ key, newValue }) => {
  const isCleared = readQuietly(MARK) !== knownMark;
  if (key !== null && held?.has(key) && !isCleared && readQuietly(OWNER) === knownOwner) hold(key, newValue);
});

function read(key: string): string | null {
  putBackIfCleared();
  const value = localStorage.getItem(key);
  hold(key, value);
  return value;
}

function claimDevice(owner: string): void {
  held ??= new Map();
  knownOwner = owner;
  localStorage.setItem(OWNER, owner);
}

async function write(key: DeviceKey, value: string | null): Promise<void> {
  putBackIfCleared();
  if (key === OWNER) return claimDevice(value ?? '');
  if (readQuietly(OWNER) !== knownOwner) return;
  hold(key, value);
  if (value === null) localStorage.removeItem(key);
  else localStorage.setItem(key, value);
}

function keysStartingWith(prefix: string): string[] {
  putBackIfCleared();
  return Object.keys(localStorage).filter((key) => key.startsWith(prefix));
}

export const keyValueStore: KeyValueStore = {
  get: async (key) => read(key),
  set: write,
  remove: (key) => write(key, null),
  valuesStartingWith: async (prefix) => keysStartingWith(prefix).flatMap((key) => read(key) ?? []),
  async removeStartingWith(prefix) {
    for (const key of keysStartingWith(prefix)) {
      hold(key, null);
      localStorage.removeItem(key);
    }
  },
  releaseMemory() {
    putBackIfCleared();
    held = undefined;
  },
};
