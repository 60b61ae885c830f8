/*
 * An iPhone keeps the secrets of an app that is deleted, and may have another owner when the app is installed again.
 * So they count only beside a note in the app's own storage, which goes with the app. Where that can't be read, they
 * count: nobody is signed out for a fault of the storage.
 */
import * as NativeStore from 'expo-secure-store';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { secureKeys, type SecureKey } from './secureKeys';

/** Where secrets live. Every operation passes a failure of the store on to its caller. */
export interface SecureStore {
  get(key: SecureKey): Promise<string | null>;
  set(key: SecureKey, value: string): Promise<void>;
  remove(key: SecureKey): Promise<void>;
}

const hasNote = () => keyValueStore.get(deviceKeys.hasSecrets).then(Boolean, () => true);

export const secureStore: SecureStore = {
  async get(key) {
    const [value, isOurs] = await Promise.all([NativeStore.getItemAsync(key), hasNote()]);
    return isOurs ? value : null;
  },
  async set(key, value) {
    if (!(await hasNote())) {
      // The secrets that the last owner has left are removed first: with the note, they would count again.
      await Promise.all(Object.values(secureKeys).map((left) => secureStore.remove(left)));
      await keyValueStore.set(deviceKeys.hasSecrets, 'true');
    }
    await NativeStore.setItemAsync(key, value, { keychainAccessible: NativeStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY });
  },
  remove: (key) => NativeStore.deleteItemAsync(key),
};
