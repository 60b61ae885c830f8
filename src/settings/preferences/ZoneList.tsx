import { LegendList } from '@legendapp/list/react-native';
import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { TimezoneRow } from '@/core/preferences/timezoneRows';
import { spacing } from '@/theme/scales';
import { useContentColumn } from '@/ui/layout/ContentColumn';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = {
  rows: TimezoneRow[];
  /** The zone that is in view at first. */
  current: string | undefined;
  renderRow: (row: TimezoneRow) => ReactElement;
};

export function ZoneList({ rows, current, renderRow }: Props) {
  const { bottom } = useSafeAreaInsets();
  // There is a region named "UTC", too.
  const currentIndex = rows.findIndex(({ kind, name }) => kind === 'zone' && name === current);
  return (
    <LegendList
      initialScrollIndex={{ index: Math.max(0, currentIndex), viewPosition: currentIndex < 0 ? 0 : 0.5 }}
      data={rows}
      extraData={renderRow}
      keyExtractor={({ kind, name }) => `${kind}:${name}`}
      renderItem={({ item }) => renderRow(item)}
      recycleItems={false}
      estimatedItemSize={MIN_TOUCH_TARGET_SIZE}
      keyboardShouldPersistTaps="handled"
      style={styles.list}
      contentContainerStyle={[useContentColumn(), styles.content, { paddingBottom: bottom }]}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingLeft: spacing.lg, paddingRight: spacing.lg },
});
