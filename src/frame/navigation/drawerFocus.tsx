import type { ReactNode } from 'react';

// On a device the drawer itself keeps the focus on its open side.

export type DrawerSideProps = { children: ReactNode };

export function DrawerPanel({ children }: DrawerSideProps): ReactNode {
  return children;
}

export function DrawerScene({ children }: DrawerSideProps): ReactNode {
  return children;
}
