import { useEffect } from 'react';
import { create } from 'zustand';

const useSheetCount = create(() => 0);

/** Counts the calling sheet as open for as long as it is mounted. */
export function useCountAsUp(): void {
  useEffect(() => {
    useSheetCount.setState((count) => count + 1, true);
    return () => useSheetCount.setState((count) => count - 1, true);
  }, []);
}

export const useIsAnySheetUp = () => useSheetCount((count) => count > 0);
