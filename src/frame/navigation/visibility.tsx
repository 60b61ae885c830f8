import { useIsFocused } from 'expo-router';
import { useDrawerStatus } from 'expo-router/drawer';
import { useContext, type ReactNode } from 'react';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';
import { VisibilityProvider, IsVisibleContext } from '@/ui/layout/VisibilityProvider';

type Props = { children: ReactNode };

export function ScreenVisibility({ children }: Props) {
  return <VisibilityProvider value={useIsFocused()}>{children}</VisibilityProvider>;
}

export function SidebarVisibility({ children }: Props) {
  const isScreenVisible = useContext(IsVisibleContext);
  const isFixed = useIsWideLayout();
  const isOpen = useDrawerStatus() === 'open';
  return <VisibilityProvider value={isScreenVisible && (isFixed || isOpen)}>{children}</VisibilityProvider>;
}
