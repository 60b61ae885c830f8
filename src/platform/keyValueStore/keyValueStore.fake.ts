import { defineFakeStorage } from '@/platform/fakeStorage';
import type { KeyValueStore } from './keyValueStore';

const { state, storage } = defineFakeStorage();

const keysStartingWith = (prefix: string) => [...state.entries.keys()].filter((key) => key.startsWith(prefix));

export const fakeKeyValueStore = state;
export const keyValueStore: KeyValueStore = {
  ...storage,
  async valuesStartingWith(prefix) {
    const values = await Promise.all(keysStartingWith(prefix).map((key) => storage.get(key)));
    return values.filter((value) => value !== null);
  },
  async removeStartingWith(prefix) {
    await Promise.all(keysStartingWith(prefix).map((key) => storage.remove(key)));
  },
  onCleared() {},
};
