import { SplashScreen } from 'expo-router';
import { useEffect } from 'react';
import { onAccountChange } from '@/api/session/sessionCleanup';
import { AuthProvider } from '@/auth/AuthProvider';
import { clearMediaFileCache } from '@/media/mediaFileCache';
import { AppThemeProvider } from '@/theme/AppThemeProvider';
import { KeyboardRoot } from '@/ui/keyboard/KeyboardRoot';
import { SheetHost } from '@/ui/sheets/SheetHost';
import { RootStack } from './navigation/RootStack';
import { fetchSections } from './sections';
import { AppearanceBootstrap } from './start/AppearanceBootstrap';
import { AppQueryProvider } from './start/AppQueryProvider';
import { FontScaleBoundary } from './start/FontScaleBoundary';
import { GestureRoot } from './start/GestureRoot';
import { I18nBootstrap } from './start/I18nBootstrap';
import { InsetsRoot } from './start/InsetsRoot';
import { prefetchInitialQueries } from './start/prefetchInitialQueries';
import { retryInitialQueries } from './start/retryInitialQueries';

// These start here, since an effect would wait for the first render.
fetchSections();
void prefetchInitialQueries();
retryInitialQueries();

export function RootLayout() {
  // This can't wait for the first screen with media: the next account may sign in before it opens.
  useEffect(() => onAccountChange(clearMediaFileCache), []);
  // iOS may discard the window of an app that was left, and shows the start screen again in the next one. The router
  // hides it only once.
  useEffect(() => void requestAnimationFrame(SplashScreen.hide), []);
  return (
    <GestureRoot>
      <InsetsRoot>
        <AppThemeProvider>
          <AppQueryProvider>
            <AuthProvider>
              <AppearanceBootstrap />
              <I18nBootstrap>
                <KeyboardRoot>
                  <SheetHost>
                    <FontScaleBoundary>
                      <RootStack />
                    </FontScaleBoundary>
                  </SheetHost>
                </KeyboardRoot>
              </I18nBootstrap>
            </AuthProvider>
          </AppQueryProvider>
        </AppThemeProvider>
      </InsetsRoot>
    </GestureRoot>
  );
}
