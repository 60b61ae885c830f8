import type { Conditional, ConstraintRecord, OptionValue, Selections } from './constraintTypes';

type Value = Selections[string];

const LIST_NAMES = new Map([
  ['aspectRatio', 'aspectRatios'],
  ['quality', 'qualities'],
  ['duration', 'durations'],
  ['mode', 'modes'],
  ['generationMode', 'generationModes'],
]);
const OPTION_TYPES = new Map(Array.from(LIST_NAMES, ([optionType, listName]) => [listName, optionType]));

/** A duration may be held as "5" or as 5; any other value has to be identical. */
function isSame(optionType: string, a: Value, b: OptionValue): boolean {
  if (optionType !== 'duration' || a == null || a === '') return a === b;
  return String(a) === String(b) || Number(a) === Number(b);
}

export function isAmong(optionType: string, value: Value, allowed: OptionValue | OptionValue[]): boolean {
  return [allowed].flat().some((candidate) => isSame(optionType, value, candidate));
}

export function conditionalsOf(record: ConstraintRecord): Conditional[] {
  return record.constraints.filter((entry) => entry.type === 'conditional');
}

/** The values to which the entry narrows an option under these selections, if it applies to that option at all. */
export function narrowedValues(entry: Conditional, optionType: string, selections: Selections) {
  const applies = Object.entries(entry.if).every(([key, required]) => isSame(key, selections[key], required));
  return applies ? entry.then[LIST_NAMES.get(optionType) ?? optionType] : undefined;
}

/** A value is refused when the selections rule it out, and when choosing it would rule out one of the selections. */
export function refuses(entry: Conditional, optionType: string, value: OptionValue, selections: Selections): boolean {
  const allowed = narrowedValues(entry, optionType, selections);
  if (allowed !== undefined && !isAmong(optionType, value, allowed)) return true;

  const trigger = entry.if[optionType];
  if (trigger === undefined || !isSame(optionType, value, trigger)) return false;
  return Object.entries(entry.then).some(([listName, values]) => {
    const narrowed = OPTION_TYPES.get(listName) ?? listName;
    return !isAmong(narrowed, selections[narrowed], values);
  });
}
