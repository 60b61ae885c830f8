import { createContext, useCallback, useContext, useEffect, useMemo, useState } from 'react';
import { Platform } from 'react-native';
import { InSightStoreContext } from '@/ui/layout/InSight';

/** Keeps a row mounted while it is out of sight, until the returned function is called. */
type PinRow = (rowKey: string) => () => void;

export const PinRowContext = createContext<PinRow>(() => () => {});

/** The newest ones. With so many mounted, a question takes a third of a second longer until the chat is left. */
const MOST_SEARCHED = 200;

/** A browser's own search finds only what is mounted, so all rows are as soon as somebody opens it. */
function useIsSearched(): boolean {
  const isInSight = useContext(InSightStoreContext);
  const [isSearched, setIsSearched] = useState(false);
  useEffect(() => {
    if (Platform.OS !== 'web') return undefined;
    const noticeSearch = ({ key, code, ctrlKey, metaKey }: KeyboardEvent) => {
      // Not every keyboard has its F in the same place, or an F at all.
      const opensSearch = key === 'F3' || ((key === 'f' || code === 'KeyF') && (ctrlKey || metaKey));
      // The rows of a covered list have no height. Mounting them blocks the page, and a browser opens its search only
      // after this event, Firefox a moment later: till then the composer would get what is typed, and send it at Enter.
      if (opensSearch && isInSight.getState()) setTimeout(() => setIsSearched(true), 100);
    };
    document.addEventListener('keydown', noticeSearch, true);
    return () => document.removeEventListener('keydown', noticeSearch, true);
  }, [isInSight]);
  return isSearched;
}

/** The list's side: its `alwaysRender`, and the value for `PinRowContext`. */
export function usePinnedRows(isStreaming: boolean) {
  const [pins, setPins] = useState<{ rowKey: string }[]>([]);
  const pinRow = useCallback<PinRow>((rowKey) => {
    const pin = { rowKey };
    setPins((others) => [...others, pin]);
    return () => setPins((all) => all.filter((other) => other !== pin));
  }, []);
  const isSearched = useIsSearched();
  const alwaysRender = useMemo(
    // From the composer, a browser's screen reader finds the last question. The last answer keeps its room while somebody
    // reads further up. One that still grows there would slow them down, and a phone would stand still while it draws a
    // long one that has just ended.
    () => ({
      bottom: isSearched ? MOST_SEARCHED : isStreaming || Platform.OS !== 'web' ? 0 : 2,
      keys: pins.map(({ rowKey }) => rowKey),
    }),
    [pins, isStreaming, isSearched],
  );
  return { alwaysRender, pinRow };
}

export function useKeepRowMounted(rowKey: string, isNeeded: boolean): void {
  const pinRow = useContext(PinRowContext);
  useEffect(() => (isNeeded ? pinRow(rowKey) : undefined), [pinRow, rowKey, isNeeded]);
}
