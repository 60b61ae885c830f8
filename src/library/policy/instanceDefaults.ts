import type { SettingsDocument } from '@/core/settings/types';
import { asRecord, asText, finiteNumber, trimmedText } from '@/core/values/narrow';
import {
  asBoolean,
  ownValue,
  presentRecords,
  recordIfPresent,
  unlessEmpty,
  withoutUnset,
  type Maybe,
} from '@/library/values/records';
import { mergeShallowRecord, type Slices } from './combineValues';
import type { InstanceDefaults, PolicyModelSettings } from './policyTypes';

export type PolicyDefaults = { policyDefaultModel?: string; policyDefaultModelSettings?: PolicyModelSettings };

const onlyTrue = (value: unknown) => (value === true ? true : undefined);

/** Keeps the fields that a policy may set, each only in its valid form. */
export function normalizePolicyModelOverride(record: unknown): PolicyModelSettings | undefined {
  const settings = asRecord(record) ?? {};
  const retained = withoutUnset<PolicyModelSettings>({
    temperature: finiteNumber(settings.temperature),
    systemPrompt: asText(settings.systemPrompt) || undefined,
    appMode: onlyTrue(settings.appMode),
    unlockMode: onlyTrue(settings.unlockMode),
    reasoningEffort: asText(settings.reasoningEffort),
    fastMode: onlyTrue(settings.fastMode),
    extendedCacheRetention: onlyTrue(settings.extendedCacheRetention),
    verbosity: asText(settings.verbosity),
    maxOutputMode: settings.maxOutputMode === 'max' ? 'max' : undefined,
    nativeWebSearch: asBoolean(settings.nativeWebSearch),
    searchContextSize: asText(settings.searchContextSize),
    searchMode: asText(settings.searchMode),
  });
  return unlessEmpty(retained);
}

export function hasPolicyModelSettings(record: unknown): boolean {
  return normalizePolicyModelOverride(record) !== undefined;
}

/** A level that leaves a field unset keeps the earlier level's value. */
export function mergeInstanceDefaultsSlices(slices: Slices<InstanceDefaults>): InstanceDefaults | null {
  const { defaultModel, defaultModelSettings, workerModel } = mergeShallowRecord(
    presentRecords(slices).map((slice) =>
      withoutUnset({
        defaultModel: asText(slice.defaultModel) || undefined,
        defaultModelSettings: recordIfPresent(slice.defaultModelSettings),
        workerModel: recordIfPresent(slice.workerModel),
      }),
    ),
  );
  if (!defaultModel && !defaultModelSettings && !workerModel) return null;
  return withoutUnset<InstanceDefaults>({
    version: 1,
    defaultModel,
    defaultModelSettings: normalizePolicyModelOverride(defaultModelSettings),
    workerModel,
  });
}

function minimalSettings(defaultModel: string): SettingsDocument {
  return { owner: '', darkMode: 'auto', defaultModel, defaultTemperature: 1, autoScroll: true, codeboxLineWrap: false };
}

/** Lays the policy's settings for its default model under the account's own, which win field by field. */
export function buildSyntheticSettingsFromPolicy(
  accountSettings: Maybe<SettingsDocument>,
  defaults: Maybe<PolicyDefaults>,
): SettingsDocument | undefined {
  const account = recordIfPresent(accountSettings);
  const modelId = trimmedText(defaults?.policyDefaultModel);
  const policySettings = normalizePolicyModelOverride(defaults?.policyDefaultModelSettings);
  if (!modelId || !policySettings) return account;

  const { modelOverrides: stored, ...document } = account ?? minimalSettings(modelId);
  const override = normalizePolicyModelOverride({ ...policySettings, ...asRecord(ownValue(stored, modelId)) });
  const overrides = new Map(Object.entries(asRecord(stored) ?? {}));
  if (override) overrides.set(modelId, override);
  else overrides.delete(modelId);
  return overrides.size > 0 ? { ...document, modelOverrides: Object.fromEntries(overrides) } : document;
}
