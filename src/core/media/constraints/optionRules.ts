// A model without a constraint record accepts everything.
import { conditionalsOf, isAmong, narrowedValues, refuses } from './conditionals';
import type { ConstraintRecord, OptionValue, Selections } from './constraintTypes';
import { getConstraints } from './getConstraints';

const UNSUPPORTED = new Map([
  ['aspectRatio', 'This aspect ratio is not supported by '],
  ['quality', 'This quality setting is not available for '],
  ['duration', 'This duration is not supported by '],
  ['mode', 'This mode is not supported by '],
  ['operation', 'This mode is not supported by '],
]);

function decidingList(record: ConstraintRecord, optionType: string): OptionValue[] | undefined {
  if (optionType === 'aspectRatio') return record.aspectRatios;
  if (optionType === 'quality') return record.qualities;
  if (optionType === 'duration') return record.durations;
  return optionType === 'mode' || optionType === 'operation' ? (record.modes ?? record.capabilities) : undefined;
}

/** Conditionals count only for options that the record has no list for. `getDisabledReason` is stricter. */
export function isOptionValid(
  mediaType: string,
  modelId: string,
  optionType: string,
  value: OptionValue,
  selections: Selections,
): boolean {
  const record = getConstraints(mediaType, modelId);
  if (!record || (optionType === 'quality' && !record.qualities?.length)) return true;
  if (optionType === 'numImages' && record.maxImages !== undefined) return Number(value) <= record.maxImages;
  const allowed =
    decidingList(record, optionType) ??
    conditionalsOf(record)
      .map((entry) => narrowedValues(entry, optionType, selections))
      .find((values) => values !== undefined);
  return allowed === undefined || isAmong(optionType, value, allowed);
}

export function getAvailableOptions(
  mediaType: string,
  modelId: string,
  optionType: string,
  selections: Selections,
): OptionValue[] {
  const record = getConstraints(mediaType, modelId);
  if (!record) return [];
  const candidates =
    (optionType === 'generationMode' ? record.generationModes : decidingList(record, optionType)) ?? [];
  return candidates.filter((value) => isOptionValid(mediaType, modelId, optionType, value, selections));
}

export function getFirstValidOption(
  mediaType: string,
  modelId: string,
  optionType: string,
  selections: Selections,
): OptionValue | null {
  return getAvailableOptions(mediaType, modelId, optionType, selections)[0] ?? null;
}

export function getDisabledReason(
  mediaType: string,
  modelId: string,
  optionType: string,
  value: OptionValue,
  selections: Selections,
): string | null {
  const record = getConstraints(mediaType, modelId);
  if (!record) return null;
  const refusal = conditionalsOf(record).find((entry) => refuses(entry, optionType, value, selections));
  if (refusal) return refusal.description;
  const lead = UNSUPPORTED.get(optionType);
  return lead && !isOptionValid(mediaType, modelId, optionType, value, selections) ? lead + record.name : null;
}

export function validateSelections(mediaType: string, modelId: string, selections: Selections) {
  if (!getConstraints(mediaType, modelId)) return { valid: false, errors: ['Invalid provider/model'] };
  const errors = Object.entries(selections).flatMap(([key, value]) => {
    if (value == null || value === '' || isOptionValid(mediaType, modelId, key, value, selections)) return [];
    return getDisabledReason(mediaType, modelId, key, value, selections) ?? `Invalid ${key}: ${value}`;
  });
  return { valid: errors.length === 0, errors };
}

export function autoCorrectSelections(mediaType: string, modelId: string, selections: Selections): Selections {
  const corrected = { ...selections };
  for (const key of ['aspectRatio', 'quality', 'duration']) {
    const value = corrected[key];
    if (value && !isOptionValid(mediaType, modelId, key, value, corrected)) {
      corrected[key] = getFirstValidOption(mediaType, modelId, key, corrected);
    }
  }
  return corrected;
}
