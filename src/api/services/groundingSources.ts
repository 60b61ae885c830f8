import { apiRequest } from '@/api/client/apiRequest';
import { DEFAULT_GROUNDING_SOURCE_IDS, SONAR_PRO } from '@/core/settings/groundingSources';
import { asRecord, finiteNumber, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference } from '@/platform/keyValueStore/devicePreferences';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

export type GroundingSource = { id: string; name: string };

const CACHE_LIFETIME_MS = 30 * 60_000;

function isGroundingSource(value: unknown): value is GroundingSource {
  return isRecord(value) && typeof value.id === 'string' && typeof value.name === 'string';
}

/** The sources that web research can use, remembered on the device. Any failure returns the default ones. */
export async function fetchGroundingSources(): Promise<GroundingSource[]> {
  try {
    const answer = await apiRequest('/api/grounding/sources');
    if (!Array.isArray(answer)) throw new Error('Server did not return the grounding sources');
    const sources = answer.filter(isGroundingSource).filter(({ id }) => id !== SONAR_PRO);
    await keyValueStore.set(deviceKeys.groundingSourcesCache, JSON.stringify({ sources, timestamp: Date.now() }));
    return sources;
  } catch {
    return DEFAULT_GROUNDING_SOURCE_IDS.map((id) => ({ id, name: id }));
  }
}

export async function getCachedGroundingSources(): Promise<GroundingSource[] | null> {
  const cache = asRecord(parseJson((await readPreference(deviceKeys.groundingSourcesCache)) ?? ''));
  const storedAt = finiteNumber(cache?.timestamp);
  const isFresh = storedAt !== undefined && Date.now() - storedAt < CACHE_LIFETIME_MS;
  return isFresh && Array.isArray(cache?.sources) ? cache.sources.filter(isGroundingSource) : null;
}
