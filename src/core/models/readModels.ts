import { asText, recordsIn, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import type { ModelEntry } from './types';

/** Undefined for a record without an id. Unknown fields stay, since a chat request sends the whole record. */
export function readModel(record: UnknownRecord): ModelEntry | undefined {
  const id = trimmedText(record.id);
  if (!id) return undefined;
  return { ...record, id, name: trimmedText(record.name) ?? id, operator: asText(record.operator) ?? '' } as ModelEntry;
}

/** The models that the portal lists. */
export function readModels(list: readonly unknown[]): ModelEntry[] {
  return recordsIn(list).flatMap((record) => readModel(record) ?? []);
}
