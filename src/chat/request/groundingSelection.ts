import { DEFAULT_GROUNDING_SOURCE_IDS, SONAR_PRO, expandSourceSelection } from '@/core/settings/groundingSources';
import { asList } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference } from '@/platform/keyValueStore/devicePreferences';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

/** The web research sources chosen on this device, else the default ones. Never fails. */
export async function getSelectedGroundingSourceIds(): Promise<string[]> {
  const stored = asList(parseJson((await readPreference(deviceKeys.groundingSelectedSources)) ?? ''));
  if (stored.length === 0) return [...DEFAULT_GROUNDING_SOURCE_IDS];
  return stored.filter((id) => typeof id === 'string').filter((id) => id !== SONAR_PRO);
}

/** The `groundingSourceIds` of a chat request. */
export async function getExpandedSelectedGroundingSources(): Promise<string[]> {
  return expandSourceSelection(await getSelectedGroundingSourceIds());
}

export function saveSelectedGroundingSourceIds(ids: readonly string[]): Promise<void> {
  return keyValueStore.set(deviceKeys.groundingSelectedSources, JSON.stringify(ids));
}
