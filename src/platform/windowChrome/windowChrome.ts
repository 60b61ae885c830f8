import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { Platform } from 'react-native';
import { logWarning } from '@/platform/log';
import type { WindowColors } from './types';

/** Colours what the system renders behind and around the app, which shows during rotation and transitions. */
export function paintWindow({ isDark, background }: WindowColors): void {
  setBackgroundColorAsync(background).catch((error: unknown) => {
    logWarning('windowChrome', 'Could not colour the window', error);
  });
  // By itself, Android colours the strip behind its buttons only once, by the phone's appearance as the app starts.
  if (Platform.OS === 'android') NavigationBar.setStyle(isDark ? 'light' : 'dark');
}
