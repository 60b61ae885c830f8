import { isRecord } from './values.ts';

/**
 * `JSON.stringify` for any depth. A conversation nests two levels for each message, and the
 * built-in writer overflows the stack on a long one (the built-in reader doesn't).
 */
export function toJson(value: unknown): string {
  try {
    return JSON.stringify(value);
  } catch (error) {
    if (!(error instanceof RangeError)) throw error;
    return toJsonWithoutRecursion(value);
  }
}

export function copyJson<T>(value: T): T {
  return JSON.parse(toJson(value));
}

type Step = string | { value: unknown };

function toJsonWithoutRecursion(root: unknown): string {
  const written: string[] = [];
  const pending: Step[] = [{ value: root }];
  for (let step = pending.pop(); step !== undefined; step = pending.pop()) {
    if (typeof step === 'string') written.push(step);
    else for (const next of stepsOf(step.value).reverse()) pending.push(next);
  }
  return written.join('');
}

function stepsOf(value: unknown): Step[] {
  if (Array.isArray(value)) {
    return ['[', ...value.flatMap((item, index) => [index > 0 ? ',' : '', { value: item }]), ']'];
  }
  if (isRecord(value)) {
    const fields = Object.entries(value)
      .filter(([, field]) => field !== undefined)
      .flatMap(([key, field], index) => [`${index > 0 ? ',' : ''}${JSON.stringify(key)}:`, { value: field }]);
    return ['{', ...fields, '}'];
  }
  return [JSON.stringify(value) ?? 'null'];
}
