import type { AppearanceMode } from '@/theme/appearanceMode';
import { useAppTheme } from '@/theme/useAppTheme';
import { savePreference } from './savePreference';
import { setStoredAppearanceMode } from './storedAppearanceMode';
import { appearanceSettled } from './usePreferenceChoices';
import { useSaveStatus } from './useSaveStatus';

/** A choice shows at once and stays, on the screen and on the device, even when the account save fails. */
export function useAppearanceSync() {
  const { mode, setMode } = useAppTheme();
  const { save, isSaving, saveError } = useSaveStatus((chosen: AppearanceMode) => savePreference('darkMode', chosen));

  const setAppearance = (chosen: AppearanceMode) => {
    appearanceSettled();
    setMode(chosen);
    void setStoredAppearanceMode(chosen);
    save(chosen);
  };

  return { mode, setAppearance, isSaving, saveError };
}
