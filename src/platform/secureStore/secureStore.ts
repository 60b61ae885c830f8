import * as NativeStore from 'expo-secure-store';

/** Where secrets live. Every operation passes a failure of the store on to its caller. */
export interface SecureStore {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

export const secureStore: SecureStore = {
  get: (key) => NativeStore.getItemAsync(key),
  set: (key, value) =>
    NativeStore.setItemAsync(key, value, { keychainAccessible: NativeStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY }),
  remove: (key) => NativeStore.deleteItemAsync(key),
};
