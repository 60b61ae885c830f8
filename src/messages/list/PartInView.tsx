import type { LegendListRef } from '@legendapp/list/react-native';
import {
  createContext,
  useCallback,
  useContext,
  useMemo,
  useRef,
  useSyncExternalStore,
  type ReactNode,
  type RefObject,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';

/** The list counts a row's position without it. */
export const MESSAGE_LIST_TOP_PADDING = spacing.md;

type ListWindow = {
  subscribe: (onMove: () => void) => () => void;
  /** The edges of what the list shows, from the row's start. */
  edgesIn: (rowKey: string) => { top: number; bottom: number };
};

const EVERYTHING = { top: -Infinity, bottom: Infinity };

export const ListWindowContext = createContext<ListWindow>({ subscribe: () => () => {}, edgesIn: () => EVERYTHING });

/** The list's side. `noteMove` is for every change of the list's height, content or scroll position. */
export function useListWindow(list: RefObject<LegendListRef | null>) {
  const listeners = useRef(new Set<() => void>());
  const noteMove = useCallback(() => listeners.current.forEach((listener) => listener()), []);
  const listWindow = useMemo<ListWindow>(
    () => ({
      subscribe(onMove) {
        listeners.current.add(onMove);
        return () => listeners.current.delete(onMove);
      },
      edgesIn(rowKey) {
        const state = list.current?.getState();
        const start = state?.positionByKey(rowKey);
        if (!state || start === undefined || state.scrollLength === 0) return EVERYTHING;
        const top = state.scroll - start - MESSAGE_LIST_TOP_PADDING;
        return { top, bottom: top + state.scrollLength };
      },
    }),
    [list],
  );
  return { listWindow, noteMove };
}

/** A part of a row, and its place there once it has one. */
export type RowPart = { rowKey: string; y: number; height: number };

/** Fills a part of a row, and centres its children in what the list shows of it, however high it is. */
export function PartInView({ part: { rowKey, y, height }, children }: { part: RowPart; children: ReactNode }) {
  const { subscribe, edgesIn } = useContext(ListWindowContext);
  const within = (length: number) => Math.round(Math.min(Math.max(length, 0), height));
  const above = useSyncExternalStore(subscribe, () => within(edgesIn(rowKey).top - y));
  const below = useSyncExternalStore(subscribe, () => within(y + height - edgesIn(rowKey).bottom));
  return (
    <View style={styles.part}>
      <View style={[styles.hidden, { height: above }]} />
      <View style={styles.shown}>{children}</View>
      <View style={[styles.hidden, { height: below }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  part: { position: 'absolute', inset: 0 },
  // It gives way where what is shown has no room for the children.
  hidden: { flexShrink: 1 },
  shown: { flexGrow: 1, justifyContent: 'center' },
});
