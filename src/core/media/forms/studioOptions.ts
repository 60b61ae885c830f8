import { asList, asText, isRecord } from '@/core/values/narrow';

export type StudioOption = { value: string; label: string };

export function toStudioOptions(list: unknown): StudioOption[] {
  return asList(list).flatMap((entry) => {
    if (typeof entry === 'string') return { value: entry, label: entry };
    if (!isRecord(entry) || typeof entry.value !== 'string') return [];
    return { value: entry.value, label: asText(entry.label) ?? entry.value };
  });
}

/** The wanted value when it is on offer, else the first one. */
export function keepOrFirst(options: StudioOption[], wanted?: string): string | undefined {
  return (options.find(({ value }) => value === wanted) ?? options[0])?.value;
}
