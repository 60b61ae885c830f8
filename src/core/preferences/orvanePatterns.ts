import { asList, asRecord, asText, nonBlankText, type UnknownRecord } from '@/core/values/narrow';

export const ORVANE_REGIONS = ['GLOBAL', 'US', 'DE', 'JP'] as const;
export const DEFAULT_ORVANE_LANGUAGES = ['en', 'de'];
export const DEFAULT_ORVANE_REGIONS = ['GLOBAL', 'US', 'DE'];

export function normalizeStringArray(value: unknown, fallback: readonly string[]): string[] {
  const texts = asList(value).flatMap((entry) => asText(entry) || []);
  return texts.length > 0 ? texts : [...fallback];
}

export const normalizeLanguages = (value: unknown) => normalizeStringArray(value, DEFAULT_ORVANE_LANGUAGES);

export function normalizeRegions(value: unknown): string[] {
  const stored = normalizeStringArray(value, DEFAULT_ORVANE_REGIONS);
  return ORVANE_REGIONS.filter((code) => code === 'GLOBAL' || stored.includes(code));
}

export function toggleRegion(regions: readonly string[], region: string): string[] {
  const selected = normalizeRegions(regions);
  return ORVANE_REGIONS.filter((code) => code === 'GLOBAL' || selected.includes(code) !== (code === region));
}

/** The last language can't be removed. */
export function toggleLanguage(languages: readonly string[], code: string): string[] {
  if (!languages.includes(code)) return [...languages, code];
  const others = languages.filter((language) => language !== code);
  return others.length > 0 ? others : [...languages];
}

/** The two setters store what the user chose, also when another device has flipped the code meanwhile. */
export function setLanguageSelected(stored: unknown, code: string, isSelected: boolean): string[] {
  const languages = normalizeLanguages(stored);
  return languages.includes(code) === isSelected ? languages : toggleLanguage(languages, code);
}

export function setRegionSelected(stored: unknown, code: string, isSelected: boolean): string[] {
  const regions = normalizeRegions(stored);
  return regions.includes(code) === isSelected ? regions : toggleRegion(regions, code);
}

/** The portal's packs in their order, then the selected languages that have none. */
export function buildLanguageRows(packs: UnknownRecord | undefined, selected: readonly string[]) {
  const known = new Map(Object.entries(asRecord(packs?.languages) ?? {}));
  return [...new Set([...known.keys(), ...selected])].map((code) => ({
    code,
    label: nonBlankText(asRecord(known.get(code))?.name) ?? code.toUpperCase(),
  }));
}
