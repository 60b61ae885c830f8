// The portal checks the app, so it shares no code with it: a fault in a shared helper would pass on both sides.

export type JsonRecord = Record<string, unknown>;

export const NO_FOLDER = '00000000-0000-0000-0000-000000000000';

export function isRecord(value: unknown): value is JsonRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function recordOrEmpty(value: unknown): JsonRecord {
  return isRecord(value) ? value : {};
}

export function textOrEmpty(value: unknown): string {
  return typeof value === 'string' ? value : '';
}

export function pick(record: JsonRecord, keys: readonly string[]): JsonRecord {
  return Object.fromEntries(keys.filter((key) => record[key] !== undefined).map((key) => [key, record[key]]));
}

export function omit(record: JsonRecord, keys: readonly string[]): JsonRecord {
  return Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key)));
}

export function isoNow(): string {
  return new Date().toISOString();
}

export function estimateTokens(text: string): number {
  return Math.ceil(text.length / 4);
}

/** Where a piece of `size` characters from `start` ends, without parting the halves of an emoji. */
export function pieceEnd(text: string, start: number, size: number): number {
  const end = Math.min(text.length, start + size);
  return (text.codePointAt(end - 1) ?? 0) > 0xffff ? end + 1 : end;
}
