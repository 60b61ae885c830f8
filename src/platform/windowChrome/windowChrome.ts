import { setBackgroundColorAsync } from 'expo-system-ui';
import { logWarning } from '@/platform/log';
import type { WindowColors } from './types';

/** Colours what the system renders behind and around the app, which shows during rotation and transitions. */
export function paintWindow({ background }: WindowColors): void {
  setBackgroundColorAsync(background).catch((error: unknown) => {
    logWarning('windowChrome', 'Could not colour the window', error);
  });
}
