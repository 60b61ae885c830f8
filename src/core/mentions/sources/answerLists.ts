import { asRecord, asText, finiteNumber, recordsIn, type UnknownRecord } from '@/core/values/narrow';

/** The records under `field` of an answer. A missing list counts as empty. */
export function recordsAt(data: unknown, field: string): UnknownRecord[] {
  return recordsIn(asRecord(data)?.[field]);
}

/** The records of an answer that is the list itself or has it under one of `fields`. A missing list counts as empty. */
export function recordsOf(data: unknown, fields: readonly string[]): UnknownRecord[] {
  const lists = [data, ...fields.map((field) => asRecord(data)?.[field])];
  return recordsIn(lists.find(Array.isArray));
}

/** An id as text, or "" for a record without one. */
export function idText(value: unknown): string {
  return asText(value) ?? finiteNumber(value)?.toString() ?? '';
}
