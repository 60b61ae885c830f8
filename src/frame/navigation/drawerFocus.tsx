import type { ReactNode } from 'react';
import { InsetsBesideSidebar } from './InsetsBesideSidebar';
import { useCalmClosing } from './useCalmClosing';

// On a device the drawer itself keeps the focus on its open side, and follows a swipe.

export type DrawerSideProps = { children: ReactNode };

export type DrawerPanelProps = DrawerSideProps & { onSwipeShut: () => void };

export function DrawerPanel({ children }: DrawerPanelProps): ReactNode {
  useCalmClosing();
  return children;
}

export function DrawerScene({ children }: DrawerSideProps) {
  return <InsetsBesideSidebar>{children}</InsetsBesideSidebar>;
}
