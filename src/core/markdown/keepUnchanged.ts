import { isRecord } from '@/core/values/narrow';

function reuse(previous: unknown, next: unknown): unknown {
  if (previous === next) return previous;
  if (Array.isArray(previous) && Array.isArray(next)) {
    const items = next.map((item, index) => reuse(previous[index], item));
    const isSame = items.length === previous.length && items.every((item, index) => item === previous[index]);
    return isSame ? previous : items;
  }
  if (isRecord(previous) && isRecord(next)) {
    const fields = Object.entries(next).map(([key, value]) => [key, reuse(previous[key], value)] as const);
    const isSame =
      fields.length === Object.keys(previous).length && fields.every(([key, value]) => value === previous[key]);
    return isSame ? previous : Object.fromEntries(fields);
  }
  return next;
}

/** A value equal to `next` whose unchanged parts are the very objects of `previous`, so that views can skip them. */
export function keepUnchanged<Value>(previous: Value, next: Value): Value {
  return reuse(previous, next) as Value;
}
