import { useContext, useEffect, useMemo, useState } from 'react';
import { Platform } from 'react-native';
import { IsVisibleStoreContext } from '@/ui/layout/VisibilityProvider';

const ROW = '[id^=message-]';
const indexOf = (row?: Element) => Number(row?.id.replace('message-', ''));
const listOf = (row?: Element) => row?.parentElement?.parentElement ?? null;

/**
 * The rows that a selection touches, and those between them. A browser copies only what is mounted. A caret counts too,
 * since Shift and a click select from there.
 */
export function useSelectedRows(): number[] {
  const visibility = useContext(IsVisibleStoreContext);
  const [first, setFirst] = useState(NaN);
  const [last, setLast] = useState(NaN);
  useEffect(() => {
    const selection = Platform.OS === 'web' && getSelection();
    if (!selection) return undefined;
    let listChanges: MutationObserver | undefined;
    const noticeSelection = () => {
      // The rows of a covered list have no height.
      if (!visibility.getState()) return;
      listChanges?.disconnect();
      const { anchorNode, anchorOffset, focusNode, focusOffset } = selection;
      const range = selection.rangeCount > 0 && selection.getRangeAt(0);
      const rows = [...document.querySelectorAll(ROW)].filter(
        // With the pointer beside a row, Firefox selects from the list's start, and so each row that is scrolled past.
        (row) => range && range.intersectsNode(row) && ![anchorNode, focusNode].includes(listOf(row)),
      );
      const firstIndex = indexOf(rows[0]);
      const endsInRow = range && range.endContainer.parentElement?.closest(ROW);
      // A selection that ends below the list also touches the last rows, which are always mounted. Only rows that
      // follow the first one without a gap count.
      const lastRow = endsInRow ? rows.at(-1) : rows.findLast((row, at) => indexOf(row) === firstIndex + at);
      setFirst(firstIndex);
      setLast(indexOf(lastRow));

      const list = listOf(rows[0]);
      if (!list || !anchorNode || !focusNode) return;
      listChanges = new MutationObserver(() => {
        // The list moves rows to keep them in order. If the selection starts or ends in such a row, the browser puts that
        // point on the list itself.
        if (selection.anchorNode === list || selection.focusNode === list)
          selection.setBaseAndExtent(anchorNode, anchorOffset, focusNode, focusOffset);
        // While a pointer is held above or below the list, only the rows change.
        noticeSelection();
      });
      listChanges.observe(list, { childList: true, subtree: true });
    };
    document.addEventListener('selectionchange', noticeSelection);
    return () => {
      document.removeEventListener('selectionchange', noticeSelection);
      listChanges?.disconnect();
    };
  }, [visibility]);
  return useMemo(() => Array.from({ length: last - first + 1 || 0 }, (_, offset) => first + offset), [first, last]);
}
