import { useEffect } from 'react';
import { useSettings } from '@/api/sharedQueries';
import { useAuth } from '@/auth/useAuth';
import { appearanceChoice } from '@/state/preferences/appearanceChoice';
import { getStoredAppearanceMode, setStoredAppearanceMode } from '@/state/preferences/storedAppearanceMode';
import { isAppearanceMode } from '@/theme/appearanceMode';
import { useAppTheme } from '@/theme/useAppTheme';

/** The device's mode and the account's arrive in either order. The account's is applied once; the user's choice wins. */
export function AppearanceBootstrap(): null {
  const { setMode } = useAppTheme();
  const accountMode = useSettings({ enabled: useAuth().isAuthenticated }).data?.darkMode;

  useEffect(() => {
    let isInPlace = true;
    // Android may build the tree anew in a running app, and it then begins with the phone's mode. So the stored mode
    // also applies when the choice was settled before, but not when it is settled during the read.
    const wasSettled = appearanceChoice.isSettled;
    void getStoredAppearanceMode().then((stored) => {
      if (stored && isInPlace && appearanceChoice.isSettled === wasSettled) setMode(stored);
    });
    return () => {
      isInPlace = false;
    };
  }, [setMode]);

  useEffect(() => {
    if (!isAppearanceMode(accountMode) || appearanceChoice.isSettled) return;
    appearanceChoice.isSettled = true;
    setMode(accountMode);
    void setStoredAppearanceMode(accountMode);
  }, [accountMode, setMode]);

  return null;
}
