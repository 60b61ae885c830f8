import AsyncStorage from '@react-native-async-storage/async-storage';
import { Platform } from 'react-native';
import type { DeviceKey } from './deviceKeys';

/** Preferences and unsent texts. Operations can fail; `devicePreferences.ts` has the forms that never do. */
export interface KeyValueStore {
  get(key: DeviceKey): Promise<string | null>;
  set(key: DeviceKey, value: string): Promise<void>;
  remove(key: DeviceKey): Promise<void>;
  valuesStartingWith(prefix: DeviceKey): Promise<string[]>;
  removeStartingWith(prefix: DeviceKey): Promise<void>;
  /**
   * Calls back when the user has cleared the browser's data. The listener must forget at once what was typed, or the
   * next save would store it again.
   */
  onCleared(listener: () => void): void;
  /** Tells when another browser tab has changed something. Returns the function that unsubscribes. */
  subscribe(listener: () => void): () => void;
}

/** Android reads an entry through a window of 2 MB. A larger one can be written, but never read again. */
const MOST_BYTES_ON_ANDROID = 2_000_000;

async function keysStartingWith(prefix: string): Promise<string[]> {
  return (await AsyncStorage.getAllKeys()).filter((key) => key.startsWith(prefix));
}

export const keyValueStore: KeyValueStore = {
  get: (key) => AsyncStorage.getItem(key),
  async set(key, value) {
    if (Platform.OS === 'android' && new TextEncoder().encode(value).length > MOST_BYTES_ON_ANDROID)
      throw new Error('The text is too long to be kept.');
    await AsyncStorage.setItem(key, value);
  },
  remove: (key) => AsyncStorage.removeItem(key),
  async valuesStartingWith(prefix) {
    const values = await Promise.all((await keysStartingWith(prefix)).map((key) => AsyncStorage.getItem(key)));
    return values.filter((value) => value !== null);
  },
  async removeStartingWith(prefix) {
    const keys = await keysStartingWith(prefix);
    if (keys.length > 0) await AsyncStorage.multiRemove(keys);
  },
  onCleared() {},
  subscribe: () => () => {},
};
