import { useIsFocused } from 'expo-router';
import { useDrawerStatus } from 'expo-router/drawer';
import { useContext, type ReactNode } from 'react';
import { InSight, InSightContext } from '@/ui/layout/InSight';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';

type Props = { children: ReactNode };

export function ScreenInSight({ children }: Props) {
  return <InSight value={useIsFocused()}>{children}</InSight>;
}

export function SidebarInSight({ children }: Props) {
  const isScreenInSight = useContext(InSightContext);
  const isFixed = useIsWideLayout();
  const isOpen = useDrawerStatus() === 'open';
  return <InSight value={isScreenInSight && (isFixed || isOpen)}>{children}</InSight>;
}
