import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import type { AppLocaleCode } from './appLanguages';

export function getStoredAppLanguage(): Promise<string | null> {
  return readPreference(deviceKeys.appLanguage);
}

export function setStoredAppLanguage(code: AppLocaleCode): Promise<void> {
  return writePreference(deviceKeys.appLanguage, code);
}
