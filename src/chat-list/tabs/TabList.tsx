import { LegendList, type LegendListRef } from '@legendapp/list/react-native';
import { useDeferredValue, useMemo, type ReactElement, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import { ROW_HEIGHT } from '@/chat-list/rows/rowStyles';
import type { ChatListController } from '@/chat-list/useChatListController';
import type { ListFooter } from '@/core/conversations/list/footers';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { EmptyNotice } from '@/ui/feedback/EmptyNotice';
import { useContentColumn } from '@/ui/layout/ContentColumn';
import { FreezeWhileCovered } from '@/ui/layout/FreezeWhileCovered';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { canPullToRefresh } from '@/ui/list/canPullToRefresh';
import { PullToRefresh } from '@/ui/list/PullToRefresh';
import { AppText } from '@/ui/text/AppText';

type Props<Row> = {
  list?: Ref<LegendListRef>;
  controller: ChatListController;
  rows: Row[];
  renderRow: (row: Row) => ReactElement;
  emptyText?: string;
  footer?: ListFooter;
  /** Lets the last row scroll clear of what floats over the list. */
  bottomSpace: number;
  /** The key of a row that stays mounted wherever the list scrolls. */
  heldKey?: string;
};

const keyOf = (row: { key: string }) => row.key;

export function TabList<Row extends { key: string }>(props: Props<Row>) {
  const list = <RowList {...props} />;
  // A tap that opens a chat also changes its row. Deferred, that change comes only once the chat covers the list.
  return <FreezeWhileCovered>{useDeferredValue(list)}</FreezeWhileCovered>;
}

function RowList<Row extends { key: string }>(props: Props<Row>) {
  const { list, controller, rows, renderRow, emptyText, footer, bottomSpace, heldKey } = props;
  const { colors } = useTheme();
  const { loadError, refetch } = controller;
  const alwaysRender = useMemo(() => (heldKey ? { keys: [heldKey] } : undefined), [heldKey]);

  return (
    <View testID="chat-list" style={styles.list}>
      <ScrollFade />
      <LegendList
        // Another order is read from its start.
        key={JSON.stringify([controller.sortByTab, controller.foldersSortPrefs, controller.viewMode])}
        ref={list}
        data={rows}
        keyExtractor={keyOf}
        renderItem={({ item }) => renderRow(item)}
        extraData={renderRow}
        recycleItems={false}
        estimatedItemSize={ROW_HEIGHT}
        alwaysRender={alwaysRender}
        {...(canPullToRefresh && { refreshControl: <PullToRefresh onRefresh={refetch} /> })}
        ListEmptyComponent={emptyText && !loadError ? <EmptyNotice>{emptyText}</EmptyNotice> : null}
        ListFooterComponent={
          <View style={{ paddingBottom: bottomSpace }}>
            {footer && !loadError && (
              <View style={styles.footer}>
                <AppText variant="screenTitle">{footer.countLine}</AppText>
                <AppText variant="caption" color={colors.textMuted} style={styles.subtitle}>
                  {footer.subtitleLine}
                </AppText>
              </View>
            )}
          </View>
        }
        ListFooterComponentStyle={styles.sunk}
        style={styles.list}
        contentContainerStyle={[useContentColumn(), styles.content]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  // In a browser the list's content is a block, in which the footer wouldn't sink and the empty text would be inline.
  content: { display: 'flex', flexDirection: 'column', flexGrow: 1, paddingLeft: spacing.md, paddingRight: spacing.md },
  sunk: { marginTop: 'auto' },
  footer: { alignItems: 'center', gap: spacing.xs, paddingTop: spacing.xl, paddingHorizontal: spacing.lg },
  subtitle: { textAlign: 'center' },
});
