import { asRecord, trimmedText } from '@/core/values/narrow';

const TIERS = ['basic', 'advanced'] as const;
const FREQUENCIES = ['off', 'less-often', 'more-often'] as const;

export type WorkerModelTier = (typeof TIERS)[number];
export type FollowUpSuggestionsFrequency = (typeof FREQUENCIES)[number];

/** The account's background model, kept under the settings key `workerModel`. */
export type WorkerModelSettings = {
  enabled: boolean;
  tier: WorkerModelTier;
  customModelId?: string;
  showActivityIndicator: boolean;
  showActivityDetails: boolean;
  followUpSuggestionsFrequency: FollowUpSuggestionsFrequency;
  indexing: { enabled: boolean; backfillEnabled: boolean; batchSize: number; intervalMs: number };
};

export const DEFAULT_WORKER_MODEL_SETTINGS: WorkerModelSettings = {
  enabled: true,
  tier: 'basic',
  showActivityIndicator: true,
  showActivityDetails: false,
  followUpSuggestionsFrequency: 'less-often',
  indexing: { enabled: false, backfillEnabled: false, batchSize: 5, intervalMs: 10_000 },
};

function flagOr(value: unknown, fallback: boolean): boolean {
  return typeof value === 'boolean' ? value : fallback;
}

/** Numbers may have been stored as text. Null and booleans read as 0 or 1, lists and records as no number. */
function wholeNumberWithin(value: unknown, min: number, max: number): number | undefined {
  const number = typeof value === 'object' && value !== null ? Number.NaN : Number(value);
  return Number.isFinite(number) ? Math.min(max, Math.max(min, Math.floor(number))) : undefined;
}

export function normalizeWorkerModelSettings(
  value: unknown,
  defaults: WorkerModelSettings = DEFAULT_WORKER_MODEL_SETTINGS,
): WorkerModelSettings {
  const stored = asRecord(value) ?? {};
  const indexing = asRecord(stored.indexing) ?? {};
  const customModelId = trimmedText(stored.customModelId);

  return {
    enabled: flagOr(stored.enabled, defaults.enabled),
    tier: TIERS.find((tier) => tier === stored.tier) ?? defaults.tier,
    ...(customModelId ? { customModelId } : {}),
    showActivityIndicator: flagOr(stored.showActivityIndicator, defaults.showActivityIndicator),
    showActivityDetails: flagOr(stored.showActivityDetails, defaults.showActivityDetails),
    followUpSuggestionsFrequency:
      FREQUENCIES.find((frequency) => frequency === stored.followUpSuggestionsFrequency) ??
      defaults.followUpSuggestionsFrequency,
    indexing: {
      enabled: flagOr(indexing.enabled, defaults.indexing.enabled),
      backfillEnabled: flagOr(indexing.backfillEnabled, defaults.indexing.backfillEnabled),
      batchSize: wholeNumberWithin(indexing.batchSize, 1, 20) ?? defaults.indexing.batchSize,
      intervalMs: wholeNumberWithin(indexing.intervalMs, 1000, 300_000) ?? defaults.indexing.intervalMs,
    },
  };
}
