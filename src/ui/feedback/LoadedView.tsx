import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { EmptyNotice } from './EmptyNotice';
import { LoadFailure } from './LoadFailure';
import { Spinner } from './Spinner';
import { useShownTogether } from './useShownTogether';

/** What the view needs of a query's result. */
export type Loaded<Data> = { data: Data | undefined; error: unknown; isFetching?: boolean; refetch: () => unknown };

type Props<Data> = {
  query: Loaded<Data>;
  /** By default, an array without entries is empty. */
  isEmpty?: (data: Data) => boolean;
  /** A text becomes an `EmptyNotice`. Without it, `children` renders empty data too. */
  empty?: ReactNode;
  /** Shown when the failure has no message of its own. */
  fallbackError?: string;
  errorStyle?: StyleProp<ViewStyle>;
  /** The content's height, where it is known: what stands below keeps its place when the content comes. */
  room?: number;
  /** False while a part of the content is still being read that would push the rest away. */
  isComplete?: boolean;
  children: (data: Data) => ReactNode;
};

/** A failed refetch doesn't count: what was loaded before is still there. */
export function hasFailedToLoad({ data, error }: Loaded<unknown>): boolean {
  return data === undefined && Boolean(error);
}

const isEmptyArray = (data: unknown) => Array.isArray(data) && data.length === 0;

/**
 * The four states of something read from the portal: loading, failed, empty and filled. Data that is held stays on
 * screen when a later read fails.
 */
export function LoadedView<Data>(props: Props<Data>) {
  const { room } = props;
  if (room === undefined) return <LoadedContent {...props} />;
  return (
    <View style={[styles.room, { minHeight: room }]}>
      <LoadedContent {...props} />
    </View>
  );
}

function LoadedContent<Data>(props: Props<Data>) {
  const { query, isEmpty = isEmptyArray, empty, fallbackError, errorStyle, room, isComplete = true, children } = props;
  const { data, error, isFetching } = query;
  const mayShow = useShownTogether(data !== undefined, isComplete);

  if (data === undefined && error && !isFetching)
    return <LoadFailure query={query} fallbackError={fallbackError} style={errorStyle} />;
  if (data === undefined || !mayShow) return <Spinner fill={room === undefined} />;
  if (empty === undefined || !isEmpty(data)) return children(data);
  return typeof empty === 'string' ? <EmptyNotice>{empty}</EmptyNotice> : empty;
}

const styles = StyleSheet.create({ room: { justifyContent: 'center' } });
