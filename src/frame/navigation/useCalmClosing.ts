import { useDrawerStatus } from 'expo-router/drawer';
import { useEffect } from 'react';
import { ignoreTapsBriefly } from '@/ui/press/takesPress';

/** A double tap beside the open drawer closes it. The second tap presses nothing on the screen underneath. */
export function useCalmClosing(): void {
  const isOpen = useDrawerStatus() === 'open';
  useEffect(() => {
    if (isOpen) return ignoreTapsBriefly;
    return undefined;
  }, [isOpen]);
}
