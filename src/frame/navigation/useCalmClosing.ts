import { useDrawerStatus } from 'expo-router/drawer';
import { useEffect } from 'react';
import { ignoreTapsBriefly } from '@/ui/press/takesPress';

/** Whoever taps twice beside the open drawer closes it, and presses nothing of the screen under it. */
export function useCalmClosing(): void {
  const isOpen = useDrawerStatus() === 'open';
  useEffect(() => {
    if (isOpen) return ignoreTapsBriefly;
    return undefined;
  }, [isOpen]);
}
