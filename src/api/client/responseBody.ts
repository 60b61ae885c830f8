import { isRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';

/** Throws on an empty answer, which must never be taken for an empty document. */
export function requireDocument(answer: unknown, subject: string): UnknownRecord {
  if (!isRecord(answer)) throw new Error(`Server did not return ${subject}`);
  return answer;
}

/** The list of an answer: the answer itself, else the first of `fields` that is present, else an empty one. */
export function pickList(answer: unknown, fields: readonly string[], subject: string): unknown[] {
  if (Array.isArray(answer)) return answer;
  const document = requireDocument(answer, subject);
  const list = fields.map((field) => document[field]).find(Boolean) ?? [];
  if (!Array.isArray(list)) throw new Error(`Server did not return ${subject}`);
  return list;
}

/** `pickList` without the entries that are not records. */
export function pickRecords(answer: unknown, fields: readonly string[], subject: string): UnknownRecord[] {
  return recordsIn(pickList(answer, fields, subject));
}
