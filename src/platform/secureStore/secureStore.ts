/*
 * An iPhone keeps the secrets of an app that is deleted, and may have another owner when the app is installed again.
 * So they count only beside a note in the app's own storage, which goes with the app. Where that can't be read, they
 * count: nobody is signed out for a fault of the storage.
 */
import * as NativeStore from 'expo-secure-store';
import { deviceKeys, type DeviceKey } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { secureKeys, type SecureKey } from './secureKeys';

/** Where secrets live. Every operation passes a failure of the store on to its caller. */
export interface SecureStore {
  get(key: SecureKey): Promise<string | null>;
  set(key: SecureKey, value: string): Promise<void>;
  remove(key: SecureKey): Promise<void>;
}

const NOTE = deviceKeys.hasSecrets;

/** Builds without the note have left these when somebody was signed in. */
const EARLIER_SIGNS = [deviceKeys.accountFingerprint, deviceKeys.lastConversationId];

/** The note couldn't be written, say because the device is full. The secrets of this run count all the same. */
let isWithoutNote = false;

const isStored = (key: DeviceKey) => keyValueStore.get(key).then(Boolean, () => true);

async function areSecretsOurs(): Promise<boolean> {
  if (isWithoutNote || (await isStored(NOTE))) return true;
  return (await Promise.all(EARLIER_SIGNS.map(isStored))).includes(true);
}

async function writeNote(): Promise<void> {
  if (await isStored(NOTE)) return;
  // With the note, what the last owner has left would count again.
  if (!(await areSecretsOurs())) await Promise.all(Object.values(secureKeys).map((key) => secureStore.remove(key)));
  await keyValueStore.set(NOTE, 'true').catch(() => (isWithoutNote = true));
}

export const secureStore: SecureStore = {
  async get(key) {
    const [value, isOurs] = await Promise.all([NativeStore.getItemAsync(key), areSecretsOurs()]);
    return isOurs ? value : null;
  },
  async set(key, value) {
    await writeNote();
    await NativeStore.setItemAsync(key, value, { keychainAccessible: NativeStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY });
  },
  remove: (key) => NativeStore.deleteItemAsync(key),
};
