import { memo, type ReactElement } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { EmptyNotice } from '@/ui/feedback/EmptyNotice';
import { hasFailedToLoad, LoadedView, type Loaded } from '@/ui/feedback/LoadedView';
import { LoadFailure } from '@/ui/feedback/LoadFailure';
import { Card } from '@/ui/layout/Card';
import { KNOWLEDGEBASE_LIST_WIDTH } from '@/ui/layout/layoutRules';
import { LargeHeading, Screen } from '@/ui/layout/Screen';

const PANE_GAP = 20;
const FIRST_ROWS = 14;
/** How many screens of rows are mounted around the visible one, itself included. */
const MOUNTED_SCREENS = 5;

type RowProps<Item> = { item: Item; renderRow: (item: Item) => ReactElement };

/** The list renders all its rows again whenever it mounts some more. */
const Row = memo(({ item, renderRow }: RowProps<unknown>) => renderRow(item)) as <Item>(
  props: RowProps<Item>,
) => ReactElement;

type Props<Item> = {
  title: string;
  /** The count. It is left out when the list could not be loaded. */
  subtitle?: string;
  query: Loaded<readonly Item[]>;
  emptyText: string;
  keyOf: (item: Item, index: number) => string;
  renderRow: (item: Item) => ReactElement;
  /** Replaces the list, whatever its state. */
  notice?: ReactElement;
  /** Stands beside the list, which then scrolls by itself under a fixed heading. */
  pane?: ReactElement;
};

/** A workspace tab: one list that is loading, failed, empty or filled, with rows that mount as they scroll in. */
export function SectionScreen<Item>({
  title,
  subtitle,
  query,
  emptyText,
  keyOf,
  renderRow,
  notice,
  pane,
}: Props<Item>) {
  const { bottom } = useSafeAreaInsets();
  const heading = (
    <LargeHeading
      title={title}
      subtitle={hasFailedToLoad(query) ? undefined : subtitle}
      leading={<DrawerToggleButton />}
    />
  );
  const emptyCard = (
    <Card style={styles.emptyCard}>
      <EmptyNotice>{emptyText}</EmptyNotice>
    </Card>
  );
  const placeholder = notice ?? <LoadedView query={query}>{() => emptyCard}</LoadedView>;

  // Both forms share one tree, so that turning a tablet keeps the list and its scroll position.
  return (
    <Screen scroll={false} contentStyle={styles.page}>
      {pane && <View style={styles.fixedHeading}>{heading}</View>}
      <View style={styles.panes}>
        <View style={pane ? styles.listPane : styles.fill}>
          <FlatList
            data={notice ? [] : query.data}
            keyExtractor={keyOf}
            renderItem={({ item }) => (
              <View style={pane ? styles.paneRow : styles.row}>
                <Row item={item} renderRow={renderRow} />
              </View>
            )}
            ListHeaderComponent={pane ? undefined : <View style={styles.row}>{heading}</View>}
            ListEmptyComponent={placeholder}
            // After the rows, which therefore don't move when a refresh fails.
            ListFooterComponent={!notice && query.data ? <LoadFailure query={query} /> : undefined}
            initialNumToRender={FIRST_ROWS}
            windowSize={MOUNTED_SCREENS}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[pane ? styles.paneRows : styles.rows, { paddingBottom: spacing.lg + bottom }]}
          />
        </View>
        {pane}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { padding: 0 },
  fill: { flex: 1 },
  emptyCard: { padding: 0 },
  // The top padding is that of `ScreenHeader`, so the drawer toggle is in the same place in every section.
  fixedHeading: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm },
  panes: { flex: 1, flexDirection: 'row' },
  rows: { flexGrow: 1, padding: spacing.lg, paddingTop: spacing.sm },
  row: { paddingBottom: spacing.md },
  // The margins are inside the scroll area, which would otherwise clip a row's focus ring.
  listPane: { width: spacing.lg + KNOWLEDGEBASE_LIST_WIDTH + PANE_GAP },
  paneRows: { flexGrow: 1, paddingLeft: spacing.lg, paddingRight: PANE_GAP, paddingVertical: spacing.xs },
  paneRow: { paddingBottom: spacing.sm },
});
