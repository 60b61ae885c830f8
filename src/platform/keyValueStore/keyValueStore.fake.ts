import { defineFake } from '@/platform/fakes';
import { defineFakeStorage } from '@/platform/fakeStorage';
import type { KeyValueStore } from './keyValueStore';

const { state, storage } = defineFakeStorage();

const keysStartingWith = (prefix: string) => [...state.entries.keys()].filter((key) => key.startsWith(prefix));

/** Each tab has modules of its own. */
const thisTab = {};

/** The listeners of all tabs, each with its tab. A test's second tab shares this record. */
export const fakeStoreListeners = defineFake(() => ({ all: new Map<() => void, object>() }));

function tellOtherTabs(): void {
  for (const [listener, tab] of fakeStoreListeners.all) if (tab !== thisTab) listener();
}

export const fakeKeyValueStore = state;
export const keyValueStore: KeyValueStore = {
  ...storage,
  set: (key, value) => storage.set(key, value).then(tellOtherTabs),
  remove: (key) => storage.remove(key).then(tellOtherTabs),
  async valuesStartingWith(prefix) {
    const values = await Promise.all(keysStartingWith(prefix).map((key) => storage.get(key)));
    return values.filter((value) => value !== null);
  },
  async removeStartingWith(prefix) {
    await Promise.all(keysStartingWith(prefix).map((key) => storage.remove(key)));
  },
  onCleared() {},
  subscribe(listener) {
    fakeStoreListeners.all.set(listener, thisTab);
    return () => void fakeStoreListeners.all.delete(listener);
  },
};
