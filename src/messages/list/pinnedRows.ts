import { createContext, useCallback, useContext, useEffect, useMemo, useState } from 'react';
import { Platform } from 'react-native';

/** Keeps a row mounted while it is out of sight, until the returned function is called. */
type PinRow = (rowKey: string) => () => void;

export const PinRowContext = createContext<PinRow>(() => () => {});

/** The list's side: its `alwaysRender`, and the value for `PinRowContext`. */
export function usePinnedRows(isStreaming: boolean) {
  const [pins, setPins] = useState<{ rowKey: string }[]>([]);
  const pinRow = useCallback<PinRow>((rowKey) => {
    const pin = { rowKey };
    setPins((others) => [...others, pin]);
    return () => setPins((all) => all.filter((other) => other !== pin));
  }, []);
  const alwaysRender = useMemo(
    // The last answer keeps its room while somebody reads further up. One that still grows there would slow them down,
    // and a phone would stand still while it draws a long one that has just ended.
    () => ({ bottom: isStreaming || Platform.OS !== 'web' ? 0 : 1, keys: pins.map(({ rowKey }) => rowKey) }),
    [pins, isStreaming],
  );
  return { alwaysRender, pinRow };
}

export function useKeepRowMounted(rowKey: string, isNeeded: boolean): void {
  const pinRow = useContext(PinRowContext);
  useEffect(() => (isNeeded ? pinRow(rowKey) : undefined), [pinRow, rowKey, isNeeded]);
}
