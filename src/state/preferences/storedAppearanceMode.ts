import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { isAppearanceMode, type AppearanceMode } from '@/theme/appearanceMode';

export async function getStoredAppearanceMode(): Promise<AppearanceMode | null> {
  const stored = await readPreference(deviceKeys.appearanceMode);
  return isAppearanceMode(stored) ? stored : null;
}

export function setStoredAppearanceMode(mode: AppearanceMode): Promise<void> {
  return writePreference(deviceKeys.appearanceMode, mode);
}
