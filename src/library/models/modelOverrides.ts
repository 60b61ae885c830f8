import { isRecord } from '@/core/values/narrow';

export type ModelOverride = {
  temperature?: number;
  systemPrompt?: string;
  appMode?: boolean;
  unlockMode?: boolean;
  reasoningEffort?: string;
  fastMode?: boolean;
  extendedCacheRetention?: boolean;
  verbosity?: string;
  maxOutputMode?: string;
  nativeWebSearch?: boolean;
};

type SettingsWithOverrides = { modelOverrides?: unknown } | null | undefined;

const isText = (value: unknown) => typeof value === 'string';
const isOn = (value: unknown) => value === true;

/** What is worth storing, in the stored order. A value that only repeats the default is dropped. */
const KEPT_FIELDS: Record<keyof ModelOverride, (value: unknown) => boolean> = {
  temperature: (value) => typeof value === 'number',
  systemPrompt: isText,
  appMode: isOn,
  unlockMode: isOn,
  reasoningEffort: isText,
  fastMode: isOn,
  extendedCacheRetention: isOn,
  verbosity: isText,
  maxOutputMode: (value) => value === 'max',
  nativeWebSearch: (value) => typeof value === 'boolean',
};

function overridesOf(settings: SettingsWithOverrides): Record<string, unknown> {
  return isRecord(settings?.modelOverrides) ? settings.modelOverrides : {};
}

function keptEntries(settings: SettingsWithOverrides, modelId: string, patch?: ModelOverride) {
  const stored = overridesOf(settings)[modelId];
  const merged: Record<string, unknown> = { ...(isRecord(stored) ? stored : {}), ...patch };
  return Object.entries(KEPT_FIELDS)
    .filter(([field, isKept]) => isKept(merged[field]))
    .map(([field]) => [field, merged[field]] as const);
}

/** The settings' new `modelOverrides` map. */
export function updateModelOverride(
  settings: SettingsWithOverrides,
  modelId: string,
  patch: ModelOverride,
): Record<string, unknown> {
  const entries = keptEntries(settings, modelId, patch);
  if (entries.length === 0) return { ...removeModelOverride(settings, modelId) };
  return { ...overridesOf(settings), [modelId]: Object.fromEntries(entries) };
}

export function hasModelOverride(settings: SettingsWithOverrides, modelId: string): boolean {
  return keptEntries(settings, modelId).length > 0;
}

export function removeModelOverride(settings: SettingsWithOverrides, modelId: string): Record<string, unknown> {
  const overrides = overridesOf(settings);
  if (!(modelId in overrides)) return overrides;
  const { [modelId]: _removed, ...others } = overrides;
  return others;
}
