import { getDrawerStatusFromState, type DrawerContentComponentProps } from 'expo-router/drawer';
import type { DrawerNavigation } from './leaveDrawer';

/** In case the browser doesn't go back at all. */
const PATIENCE_MS = 1000;

/**
 * Closes the drawer, or a chat that is chosen on the next screen would show under it.
 *
 * The open drawer is an entry of the browser's history, so this goes back. The router waits 100 ms for that and takes a
 * later answer for the user's Back. Firefox needs longer when it also draws the next screen, which would close again.
 */
export function leaveDrawer(drawer: DrawerNavigation): Promise<void> {
  const state = drawer.getState() as DrawerContentComponentProps['state'];
  if (getDrawerStatusFromState(state, 'closed') === 'closed') return Promise.resolve();
  return new Promise((resolve) => {
    addEventListener('popstate', () => resolve(), { once: true });
    setTimeout(resolve, PATIENCE_MS);
    drawer.closeDrawer();
  });
}
