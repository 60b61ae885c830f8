/** Narrowing for values that come from the server, the device or a model, where any shape may turn up. */

export type UnknownRecord = Record<string, unknown>;

/** A record that is copied field by field. Each field has to be named, the optional ones too, so none is forgotten. */
export type EveryField<Fields> = { [Name in keyof Required<Fields>]: Fields[Name] };

export function isRecord(value: unknown): value is UnknownRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function asRecord(value: unknown): UnknownRecord | undefined {
  return isRecord(value) ? value : undefined;
}

export function asList(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

/** The records of a list. Anything else that stands among them is left out, so that one bad entry hides no other. */
export function recordsIn(value: unknown): UnknownRecord[] {
  return asList(value).filter(isRecord);
}

export function textsIn(value: unknown): string[] {
  return asList(value).filter((entry) => typeof entry === 'string');
}

export function asText(value: unknown): string | undefined {
  return typeof value === 'string' ? value : undefined;
}

/** The text as written, when it holds more than white space. */
export function nonBlankText(value: unknown): string | undefined {
  return typeof value === 'string' && value.trim() !== '' ? value : undefined;
}

/** The text without the white space at its ends, when something is left. */
export function trimmedText(value: unknown): string | undefined {
  return asText(value)?.trim() || undefined;
}

export function finiteNumber(value: unknown): number | undefined {
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined;
}

export function isNonEmptyList(value: unknown): value is unknown[] {
  return Array.isArray(value) && value.length > 0;
}
