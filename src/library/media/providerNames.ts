import { findImageProvider } from '@/core/media/catalogs/imageProviders';
import { findVideoModel } from '@/core/media/catalogs/videoModels';
import { asRecord, asText, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import { findMusicModel } from './musicOperation';

/**
 * Items filed under these ids name their real model only in other fields: the cache, and the media aggregator, whose
 * id is the prefix of its fields in the portal's records (`kie_image_url`).
 */
const GENERIC_PROVIDER_IDS = ['cached', 'kie'];
const UNKNOWN_PROVIDER = 'Unknown';

const PROVIDER_PATTERNS: [RegExp, string][] = [
  [/^suno/, 'Suno'],
  [/^veo/, 'Google Veo'],
  [/^runway/, 'Runway'],
  [/^kling/, 'Kling'],
  [/^luma/, 'Luma'],
  [/^sora/, 'OpenAI Sora'],
  [/^wan/, 'Wan'],
  [/^minimax/, 'Minimax'],
  [/^(grok|xai)/, 'xAI'],
  [/dall-?e/, 'OpenAI DALL-E'],
  [/imagen/, 'Google Imagen'],
  [/4o/, 'OpenAI GPT-4o'],
];

export const isGenericProviderId = (id: unknown) => GENERIC_PROVIDER_IDS.some((generic) => generic === id);
export const firstNonEmptyString = (...values: unknown[]) => values.map(trimmedText).find(Boolean);
export const normalizeModelLookupId = (id: string) => id.trim().replaceAll('-', '_');
export const spreadStoredMetadata = (item: UnknownRecord): UnknownRecord => ({ ...asRecord(item.metadata) });

/** The provider's display name, or the id itself when it matches no known one. */
export function getProviderFromModel(modelId: string): string {
  return PROVIDER_PATTERNS.find(([pattern]) => pattern.test(modelId))?.[1] ?? modelId;
}

/** Looks behind a generic id. "Unknown" when nothing there tells. */
export function getDisplayProvider(item: UnknownRecord): string | undefined {
  if (!isGenericProviderId(item.provider)) return asText(item.provider);
  const metadata = spreadStoredMetadata(item);
  const model = asText(metadata.model) || asText(item.model_version);
  return asText(metadata.provider) || (model ? getProviderFromModel(model) : UNKNOWN_PROVIDER);
}

export function getImageModelId(item: UnknownRecord): string {
  const metadata = spreadStoredMetadata(item);
  const isGeneric = isGenericProviderId(trimmedText(item.provider));
  const hints = isGeneric ? [metadata.provider, item.model_version, metadata.model_version] : [];
  return firstNonEmptyString(metadata.model, ...hints, item.provider) ?? 'unknown';
}

export const getVideoModelId = (item: UnknownRecord) => getImageModelId(item);

export function getMusicModelId(item: UnknownRecord): string {
  const metadata = spreadStoredMetadata(item);
  return firstNonEmptyString(metadata.model, item.model_version, metadata.model_version, item.provider) ?? 'unknown';
}

function providerBehindGenericId(modelId: string, item?: UnknownRecord): string | undefined {
  const provider = item && isGenericProviderId(modelId) ? getDisplayProvider(item) : undefined;
  return provider === UNKNOWN_PROVIDER ? undefined : provider;
}

export function getImageProviderDisplayName(modelId: string, item?: UnknownRecord): string {
  return findImageProvider(modelId)?.name || providerBehindGenericId(modelId, item) || getProviderFromModel(modelId);
}

function displayNameFrom(find: (id: string) => { name: string } | undefined) {
  return (modelId: string, item?: UnknownRecord): string => {
    const lookupId = normalizeModelLookupId(modelId);
    return find(lookupId)?.name || providerBehindGenericId(modelId, item) || getProviderFromModel(lookupId);
  };
}

export const getMusicProviderDisplayName = displayNameFrom(findMusicModel);
export const getVideoProviderDisplayName = displayNameFrom(findVideoModel);
