import type { UnknownRecord } from '@/core/values/narrow';
import {
  getImageModelId,
  getImageProviderDisplayName,
  getMusicModelId,
  getMusicProviderDisplayName,
  getVideoModelId,
  getVideoProviderDisplayName,
  spreadStoredMetadata,
} from './providerNames';

/** A flat record for display, its keys in display order. */
export type MediaTechnicalMetadata = UnknownRecord & { model: string; model_display_name: string };

/** For these fields 0 and false are values; any other field is left out when it is empty. */
const KEPT_WHEN_FALSY = ['file_size', 'duration_seconds', 'expiry_disabled'];

function fieldsOf(item: UnknownRecord, keys: string[]): UnknownRecord {
  const kept = keys.filter((key) => (KEPT_WHEN_FALSY.includes(key) ? item[key] != null : item[key]));
  return Object.fromEntries(kept.map((key) => [key, item[key]]));
}

export function buildTechnicalMetadata(
  item: UnknownRecord,
  resolveModelId: (item: UnknownRecord) => string,
  resolveDisplayName: (modelId: string, item: UnknownRecord) => string,
  topLevelFields?: (modelId: string) => UnknownRecord,
): MediaTechnicalMetadata {
  const model = resolveModelId(item);
  const names = { model, model_display_name: resolveDisplayName(model, item) };
  const provider = item.provider === model ? {} : fieldsOf(item, ['provider']);
  // `names` comes twice: first for the place of its keys, then to win over stored values of the same name.
  return Object.assign({ ...names }, spreadStoredMetadata(item), names, provider, topLevelFields?.(model));
}

export function getImageTechnicalMetadata(item: UnknownRecord): MediaTechnicalMetadata {
  return buildTechnicalMetadata(item, getImageModelId, getImageProviderDisplayName, () =>
    fieldsOf(item, ['file_size', 'mime_type', 'created_at', 'image_id']),
  );
}

export function getMusicTechnicalMetadata(item: UnknownRecord): MediaTechnicalMetadata {
  const version = item.model_version || spreadStoredMetadata(item).model_version;
  return buildTechnicalMetadata(item, getMusicModelId, getMusicProviderDisplayName, (model) => ({
    ...(version && version !== model ? { model_version: version } : {}),
    ...fieldsOf(item, [
      'style',
      'tags',
      'duration_seconds',
      'file_size',
      'mime_type',
      'created_at',
      'music_id',
      'generation_params',
    ]),
  }));
}

export function getVideoTechnicalMetadata(item: UnknownRecord): MediaTechnicalMetadata {
  return buildTechnicalMetadata(item, getVideoModelId, getVideoProviderDisplayName, () =>
    fieldsOf(item, [
      'resolution',
      'duration_seconds',
      'file_size',
      'mime_type',
      'created_at',
      'video_id',
      'expires_at',
      'expiry_disabled',
    ]),
  );
}
