import { defineFakeStorage } from '@/platform/fakeStorage';
import type { KeyValueStore } from './keyValueStore';

const { state, storage } = defineFakeStorage();

export const fakeKeyValueStore = state;
export const keyValueStore: KeyValueStore = {
  ...storage,
  async removeStartingWith(prefix) {
    const keys = [...state.entries.keys()].filter((key) => key.startsWith(prefix));
    await Promise.all(keys.map((key) => storage.remove(key)));
  },
};
