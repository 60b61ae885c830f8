import { createContext, useCallback, useContext, useEffect, useMemo, useState } from 'react';
import { Platform } from 'react-native';
import { IsVisibleStoreContext } from '@/ui/layout/VisibilityProvider';
import { useSelectedRows } from './selectedRows';

/** Keeps a row mounted while it is out of sight, until the returned function is called. */
type PinRow = (rowKey: string) => () => void;

export const PinRowContext = createContext<PinRow>(() => () => {});

/** Only the newest rows: they stay mounted until the chat is left, and delay each question by a third of a second. */
const MOST_MOUNTED = 200;

/** True once somebody opens the browser's search or selects all, since both find only rows that are mounted. */
function useNeedsAllRows(): boolean {
  const visibility = useContext(IsVisibleStoreContext);
  const [needsAllRows, setNeedsAllRows] = useState(false);
  useEffect(() => {
    if (Platform.OS !== 'web') return undefined;
    const mountAll = () => setNeedsAllRows(true);
    const noticeKeys = ({ key, code, ctrlKey, metaKey }: KeyboardEvent) => {
      // The rows of a covered list have no height.
      if (!visibility.getState()) return;
      const hasCtrl = ctrlKey || metaKey;
      // Not every keyboard has its F and A in the same place, or has them at all.
      const opensSearch = key === 'F3' || (hasCtrl && (key === 'f' || code === 'KeyF'));
      const selectsAll = hasCtrl && (key === 'a' || code === 'KeyA');
      // Mounting rows blocks the page, and a browser opens its search only after this event, Firefox a moment later: till
      // then the composer would get what is typed, and send it at Enter.
      if (opensSearch) setTimeout(mountAll, 100);
      // A selection may be copied at once. A field and a dialog select only their own text.
      if (selectsAll && !document.activeElement?.closest('input, textarea, [role=dialog]')) mountAll();
    };
    document.addEventListener('keydown', noticeKeys, true);
    return () => document.removeEventListener('keydown', noticeKeys, true);
  }, [visibility]);
  return needsAllRows;
}

/** The list's side: its `alwaysRender`, and the value for `PinRowContext`. */
export function usePinnedRows(isStreaming: boolean) {
  const [pins, setPins] = useState<{ rowKey: string }[]>([]);
  const pinRow = useCallback<PinRow>((rowKey) => {
    const pin = { rowKey };
    setPins((others) => [...others, pin]);
    return () => setPins((all) => all.filter((other) => other !== pin));
  }, []);
  const needsAllRows = useNeedsAllRows();
  const indices = useSelectedRows();
  const alwaysRender = useMemo(
    // In a browser the last two rows stay mounted: a screen reader finds the last question from the composer, and the
    // last answer keeps its room while somebody reads further up. Not while an answer grows, which would slow that
    // person down, and not on a phone, which would stand still while it draws a long answer that has just ended.
    () => ({
      bottom: needsAllRows ? MOST_MOUNTED : isStreaming || Platform.OS !== 'web' ? 0 : 2,
      keys: pins.map(({ rowKey }) => rowKey),
      indices,
    }),
    [pins, isStreaming, needsAllRows, indices],
  );
  return { alwaysRender, pinRow };
}

export function useKeepRowMounted(rowKey: string, isNeeded: boolean): void {
  const pinRow = useContext(PinRowContext);
  useEffect(() => (isNeeded ? pinRow(rowKey) : undefined), [pinRow, rowKey, isNeeded]);
}
