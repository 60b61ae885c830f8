import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import type { DeviceKey } from './deviceKeys';

/** A failed read counts as nothing stored. */
export function readPreference(key: DeviceKey): Promise<string | null> {
  return keyValueStore.get(key).catch(() => null);
}

/** Null removes the entry. A failed write is ignored: the choice still holds until the app ends. */
export function writePreference(key: DeviceKey, value: string | null): Promise<void> {
  return (value === null ? keyValueStore.remove(key) : keyValueStore.set(key, value)).catch(() => undefined);
}
