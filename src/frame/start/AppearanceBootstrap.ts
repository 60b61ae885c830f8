import { useEffect } from 'react';
import { useSettings } from '@/api/sharedQueries';
import { useAuth } from '@/auth/useAuth';
import { getStoredAppearanceMode, setStoredAppearanceMode } from '@/state/preferences/storedAppearanceMode';
import { appearanceSettled, usePreferenceChoices } from '@/state/preferences/usePreferenceChoices';
import { isAppearanceMode } from '@/theme/appearanceMode';
import { useAppTheme } from '@/theme/useAppTheme';

const isSettled = () => usePreferenceChoices.getState().isAppearanceSettled;

/** The device's mode and the account's arrive in either order. The account's is applied once; the user's choice wins. */
export function AppearanceBootstrap(): null {
  const { setMode } = useAppTheme();
  const accountMode = useSettings({ enabled: useAuth().isAuthenticated }).data?.darkMode;

  useEffect(() => {
    let isInPlace = true;
    void getStoredAppearanceMode().then((stored) => {
      if (stored && isInPlace && !isSettled()) setMode(stored);
    });
    return () => {
      isInPlace = false;
    };
  }, [setMode]);

  useEffect(() => {
    if (!isAppearanceMode(accountMode) || isSettled()) return;
    appearanceSettled();
    setMode(accountMode);
    void setStoredAppearanceMode(accountMode);
  }, [accountMode, setMode]);

  return null;
}
