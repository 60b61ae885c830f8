/**
 * JSON with two-space indentation, right in at least its first `maxLength` characters; what is beyond may be left
 * out. A few lines of YAML aliases can stand for gigabytes, which writing in full would freeze the app.
 * Returns undefined for a value that holds itself.
 */
export function boundedJson(value: unknown, maxLength: number): string | undefined {
  let written = 0;
  const withinBudget = (key: string, item: unknown) => {
    if (written > maxLength) return undefined;
    // The count never exceeds what was really written: a list item's key is its index, which is shorter than its line.
    written += key.length + (typeof item === 'string' ? item.length : 1);
    return item;
  };
  try {
    return JSON.stringify(value, withinBudget, 2);
  } catch {
    return undefined;
  }
}

const MAX_DISPLAYED_JSON_LENGTH = 10_000;

/** Any value as text: a structured one as JSON, cut off where it grows too long to read. */
export function displayValue(value: unknown): string {
  if (typeof value === 'string' || typeof value === 'number') return String(value);
  const json = boundedJson(value, MAX_DISPLAYED_JSON_LENGTH) ?? '…';
  return json.length > MAX_DISPLAYED_JSON_LENGTH ? `${json.slice(0, MAX_DISPLAYED_JSON_LENGTH)}…` : json;
}
