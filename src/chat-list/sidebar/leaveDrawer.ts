import type { DrawerContentComponentProps } from 'expo-router/drawer';

export type DrawerNavigation = DrawerContentComponentProps['navigation'];

/** Call it before a screen opens over the drawer, which on a device is still open when one comes back. */
export async function leaveDrawer(_drawer: DrawerNavigation): Promise<void> {}
