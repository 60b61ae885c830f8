import { createContext, useCallback, useContext, useEffect, useMemo, useState } from 'react';

/** Keeps a row mounted while it is out of sight, until the returned function is called. */
type PinRow = (rowKey: string) => () => void;

export const PinRowContext = createContext<PinRow>(() => () => {});

/** The list's side: its `alwaysRender`, and the value for `PinRowContext`. */
export function usePinnedRows() {
  const [pins, setPins] = useState<{ rowKey: string }[]>([]);
  const pinRow = useCallback<PinRow>((rowKey) => {
    const pin = { rowKey };
    setPins((others) => [...others, pin]);
    return () => setPins((all) => all.filter((other) => other !== pin));
  }, []);
  const alwaysRender = useMemo(() => ({ keys: pins.map(({ rowKey }) => rowKey) }), [pins]);
  return { alwaysRender, pinRow };
}

export function useKeepRowMounted(rowKey: string, isNeeded: boolean): void {
  const pinRow = useContext(PinRowContext);
  useEffect(() => (isNeeded ? pinRow(rowKey) : undefined), [pinRow, rowKey, isNeeded]);
}
