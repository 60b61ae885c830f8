import { persistAccountSetting } from '@/api/settings/accountSettings';
import type { AppearanceMode } from '@/theme/appearanceMode';
import { useAppTheme } from '@/theme/useAppTheme';
import { useAction } from '@/ui/useAction';
import { appearanceChoice } from './appearanceChoice';
import { setStoredAppearanceMode } from './storedAppearanceMode';

/** A choice shows at once and stays, on the screen and on the device, even when the account save fails. */
export function useAppearanceSync() {
  const { mode, setMode } = useAppTheme();
  const choosing = useAction(
    (chosen: AppearanceMode) => {
      appearanceChoice.isSettled = true;
      setMode(chosen);
      void setStoredAppearanceMode(chosen);
      return persistAccountSetting('darkMode', chosen);
    },
    'common.mobileSettings.errors.saveFailed',
    { whatFailed: 'common.frame.missed.setting' },
  );
  return { mode, setAppearance: choosing.run, isSaving: choosing.busy, saveError: choosing.error };
}
