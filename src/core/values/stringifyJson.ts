type Container = {
  value: Record<string, unknown>;
  /** Absent for an array. */
  keys: string[] | undefined;
  length: number;
  next: number;
  isEmpty: boolean;
};

function toWritable(value: unknown, key: string): unknown {
  const toJSON = (value as { toJSON?: unknown } | null | undefined)?.toJSON;
  const plain: unknown = typeof value === 'object' && typeof toJSON === 'function' ? toJSON.call(value, key) : value;
  const isBoxed = plain instanceof String || plain instanceof Number || plain instanceof Boolean;
  return isBoxed ? plain.valueOf() : plain;
}

const isOmitted = (value: unknown) => value === undefined || typeof value === 'function' || typeof value === 'symbol';

/**
 * Returns what `JSON.stringify` returns, at any depth. The phones' engine throws from 512 levels on, and a stored
 * conversation nests two levels for each message.
 */
export function stringifyJson(root: unknown): string {
  const pieces: string[] = [];
  const stack: Container[] = [];
  const ancestors = new Set<unknown>();

  function write(value: unknown) {
    if (typeof value !== 'object' || value === null) {
      pieces.push(isOmitted(value) ? 'null' : JSON.stringify(value));
      return;
    }
    if (ancestors.has(value)) throw new TypeError('A circular structure cannot be written as JSON.');
    ancestors.add(value);
    const keys = Array.isArray(value) ? undefined : Object.keys(value);
    const { length } = keys ?? (value as unknown[]);
    stack.push({ value: value as Record<string, unknown>, keys, length, next: 0, isEmpty: true });
    pieces.push(keys ? '{' : '[');
  }

  write(toWritable(root, ''));
  for (let open = stack.at(-1); open; open = stack.at(-1)) {
    if (open.next === open.length) {
      pieces.push(open.keys ? '}' : ']');
      ancestors.delete(open.value);
      stack.pop();
      continue;
    }
    const key = open.keys?.[open.next] ?? String(open.next);
    open.next += 1;
    const value = toWritable(open.value[key], key);
    if (open.keys && isOmitted(value)) continue;
    if (!open.isEmpty) pieces.push(',');
    open.isEmpty = false;
    if (open.keys) pieces.push(JSON.stringify(key), ':');
    write(value);
  }
  return pieces.join('');
}
