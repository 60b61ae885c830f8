import { useDrawerStatus } from 'expo-router/drawer';
import { useDeferredValue, useEffect, useLayoutEffect, useRef } from 'react';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';
import type { DrawerPanelProps, DrawerSideProps } from './drawerFocus';
import { InsetsBesideSidebar } from './InsetsBesideSidebar';
import { FILL, MainLandmark } from './landmarks.web';
import { SkipLink } from './SkipLink.web';
import { useDrawerDoubleTapGuard } from './useDrawerDoubleTapGuard';
import { useSwipeLeft } from './useSwipeLeft.web';

// In a browser the closed drawer is only moved out of sight, and the open one only covers the screen.
// Without `inert` the Tab key would wander through controls that nobody sees.

function useDrawerPosition() {
  const isWide = useIsWideLayout();
  const isOpen = useDrawerStatus() === 'open';
  return { isWide, coversScreen: !isWide && isOpen, isOutOfSight: !isWide && !isOpen };
}

export function DrawerPanel({ children, onSwipeShut }: DrawerPanelProps) {
  const { isWide, coversScreen, isOutOfSight } = useDrawerPosition();
  useDrawerDoubleTapGuard();
  const swipe = useSwipeLeft(onSwipeShut);
  const panel = useRef<HTMLDivElement>(null);
  const opener = useRef<Element>(null);
  // A closed drawer is filled after the first screen has been painted.
  const isFilled = useDeferredValue(true, !isOutOfSight);

  // This runs before the paint, when the browser would take the focus from the screen that has just become inert.
  useLayoutEffect(() => {
    if (!coversScreen) return;
    opener.current = document.activeElement;
    panel.current?.focus({ preventScroll: true });
  }, [coversScreen]);

  useEffect(() => {
    if (coversScreen) return;
    const isFocusFree = document.activeElement === document.body || panel.current?.contains(document.activeElement);
    if (isFocusFree && opener.current instanceof HTMLElement) opener.current.focus({ preventScroll: true });
    opener.current = null;
  }, [coversScreen]);

  return (
    <aside
      ref={panel}
      tabIndex={-1}
      inert={isOutOfSight}
      aria-hidden={isOutOfSight}
      style={FILL}
      {...(coversScreen && swipe)}
    >
      {isWide && <SkipLink />}
      {isFilled && children}
    </aside>
  );
}

export function DrawerScene({ children }: DrawerSideProps) {
  return (
    <MainLandmark inert={useDrawerPosition().coversScreen}>
      <InsetsBesideSidebar>{children}</InsetsBesideSidebar>
    </MainLandmark>
  );
}

export const useDrawerType = () => 'front' as const;
