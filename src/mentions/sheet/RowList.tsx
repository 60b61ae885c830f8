import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { spacing } from '@/theme/scales';
import { useHomeBarRoom } from '@/ui/keyboard/useHomeBarRoom';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { SheetFlatList } from '@/ui/sheets/sheetContent';
import { sheetScrollContentPadding } from '@/ui/sheets/sheetGeometry';

type Props<Row> = { rows: readonly Row[]; renderRow: (row: Row) => ReactElement };

/** Rows may share an id or have none, so their position is their key. */
const keyByPosition = (_row: unknown, index: number) => String(index);

/** Renders only the rows near the viewport: a level may hold thousands. */
export function RowList<Row>({ rows, renderRow }: Props<Row>) {
  return (
    <>
      <ScrollFade />
      <SheetFlatList
        data={rows}
        renderItem={({ item }) => renderRow(item)}
        keyExtractor={keyByPosition}
        initialNumToRender={16}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, sheetScrollContentPadding(useHomeBarRoom())]}
      />
    </>
  );
}

const styles = StyleSheet.create({ content: { paddingHorizontal: spacing.lg } });
