/*
 * The device's copies of texts that aren't saved or sent yet, one record for each. Like the composer's texts they
 * outlast a sign-out, and go when another account signs in.
 */
import { createSerialQueue } from '@/api/serialQueue';
import { isRecord, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import type { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';

export type KeptPrefix = (typeof deviceKeyPrefixes)['noteEdits' | 'ticketForm' | 'primingEdit' | 'songForm'];

/** `read` narrows what is stored, and returns nothing for a record that makes no sense. */
export function createKeptRecords<Kept>(prefix: KeptPrefix, read: (record: UnknownRecord) => Kept | undefined) {
  const queue = createSerialQueue();
  const keyOf = (id: string) => `${prefix}${id}` as const;

  return {
    /** Rejects when the device can't store it. */
    keep(id: string, kept: Kept): Promise<void> {
      const record = JSON.stringify(kept);
      return queue.run(prefix, () => keyValueStore.set(keyOf(id), record));
    },
    drop: (id: string): Promise<void> => queue.run(prefix, () => keyValueStore.remove(keyOf(id))),
    /** Never fails. */
    async load(): Promise<Kept[]> {
      try {
        const records = await queue.run(prefix, () => keyValueStore.valuesStartingWith(prefix));
        return records
          .map((record) => parseJson(record))
          .filter(isRecord)
          .flatMap((record) => read(record) ?? []);
      } catch (error) {
        logWarning('keptRecords', `failed to read ${prefix}`, error);
        return [];
      }
    },
  };
}
