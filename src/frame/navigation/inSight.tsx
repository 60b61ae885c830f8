import { useIsFocused } from 'expo-router';
import { useDrawerStatus } from 'expo-router/drawer';
import { useContext, type ReactNode } from 'react';
import { InSightContext } from '@/ui/layout/InSightContext';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';

type Props = { children: ReactNode };

export function ScreenInSight({ children }: Props) {
  return <InSightContext value={useIsFocused()}>{children}</InSightContext>;
}

export function SidebarInSight({ children }: Props) {
  const isScreenInSight = useContext(InSightContext);
  const isFixed = useIsWideLayout();
  const isOpen = useDrawerStatus() === 'open';
  return <InSightContext value={isScreenInSight && (isFixed || isOpen)}>{children}</InSightContext>;
}
