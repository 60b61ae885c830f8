/** For typed input that may still come straight from a stored document: what has the wrong type counts as absent. */
import { isRecord, recordsIn } from '@/core/values/narrow';

export type Maybe<Value> = Value | null | undefined;

export function recordIfPresent<Value extends object>(value: Maybe<Value>): Value | undefined {
  return isRecord(value) ? value : undefined;
}

export function presentRecords<Value extends object>(list: Maybe<readonly Maybe<Value>[]>): Value[] {
  return recordsIn(list) as Value[];
}

export function asBoolean(value: unknown): boolean | undefined {
  return typeof value === 'boolean' ? value : undefined;
}

/** For a key from outside, which may be "constructor" or "__proto__". */
export function ownValue(record: unknown, key: string): unknown {
  return isRecord(record) && Object.prototype.hasOwnProperty.call(record, key) ? record[key] : undefined;
}

/** A copy without the keys that hold null or undefined. */
export function withoutUnset<Value extends object>(record: Value): Value {
  return Object.fromEntries(
    Object.entries(record).filter(([, value]) => value !== undefined && value !== null),
  ) as Value;
}

export function unlessEmpty<Value extends object>(value: Value): Value | undefined {
  return Object.keys(value).length > 0 ? value : undefined;
}

export function recordFromKeys<Key extends string, Value>(
  keys: readonly Key[],
  valueOf: (key: Key) => Value,
): Record<Key, Value> {
  return Object.fromEntries(keys.map((key) => [key, valueOf(key)])) as Record<Key, Value>;
}
