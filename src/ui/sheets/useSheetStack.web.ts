import { useId, useLayoutEffect } from 'react';
import { create } from 'zustand';

type OpenSheet = { id: string; hidesTheOneBelow: boolean };

const useOpenSheets = create<{ sheets: OpenSheet[] }>(() => ({ sheets: [] }));

/** Registers a sheet as open, and returns whether a later sheet has replaced it for now. */
export function useSheetStack(open: boolean, hidesTheOneBelow: boolean): boolean {
  const id = useId();
  useLayoutEffect(() => {
    if (!open) return undefined;
    useOpenSheets.setState(({ sheets }) => ({ sheets: [...sheets, { id, hidesTheOneBelow }] }));
    return () => useOpenSheets.setState(({ sheets }) => ({ sheets: sheets.filter((sheet) => sheet.id !== id) }));
  }, [id, open, hidesTheOneBelow]);

  return useOpenSheets(({ sheets }) => {
    const index = sheets.findIndex((sheet) => sheet.id === id);
    return index >= 0 && sheets[index + 1]?.hidesTheOneBelow === true;
  });
}
