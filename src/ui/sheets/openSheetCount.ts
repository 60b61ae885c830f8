import { useEffect } from 'react';
import { create } from 'zustand';

const useSheetCount = create(() => 0);

/** Counts the calling sheet as open for as long as it is mounted. */
export function useCountAsOpenSheet(): void {
  useEffect(() => {
    useSheetCount.setState((count) => count + 1, true);
    return () => useSheetCount.setState((count) => count - 1, true);
  }, []);
}

export const useIsAnySheetOpen = () => useSheetCount((count) => count > 0);
