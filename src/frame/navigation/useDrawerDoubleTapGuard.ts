import { useDrawerStatus } from 'expo-router/drawer';
import { useEffect } from 'react';
import { ignoreTapsBriefly } from '@/ui/press/doubleTapGuard';

/** A double tap beside the open drawer closes it. The second tap presses nothing on the screen underneath. */
export function useDrawerDoubleTapGuard(): void {
  const isOpen = useDrawerStatus() === 'open';
  useEffect(() => {
    if (isOpen) return ignoreTapsBriefly;
    return undefined;
  }, [isOpen]);
}
