import { memo, useCallback } from 'react';
import type { TableBlock, TableColumn, TableRow } from '@/core/markdown/types';
import { useTranslation } from '@/i18n/useTranslation';
import { getFontScale, scaleSize } from '@/ui/text/fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Box } from './elements';
import { Grouped } from './Grouped';
import { MarkdownText } from './MarkdownText';
import { SidewaysScroller } from './SidewaysScroller';

const ROWS_IN_A_GROUP = 32;

export function MarkdownTable({ table, styles }: { table: TableBlock; styles: MarkdownStyles }) {
  const { t } = useTranslation();
  const renderRow = useCallback(
    (cells: TableRow, index: number) => <Row key={index} cells={cells} columns={table.columns} styles={styles} />,
    [table.columns, styles],
  );
  return (
    <SidewaysScroller label={t('common.chat.messages.table')} style={styles.tableFrame}>
      <Box role="table" style={styles.table}>
        <Row cells={table.header} columns={table.columns} styles={styles} isHeader />
        <Grouped items={table.rows} size={ROWS_IN_A_GROUP} renderItem={renderRow} />
      </Box>
    </SidewaysScroller>
  );
}

type RowProps = { cells: TableRow; columns: TableColumn[]; styles: MarkdownStyles; isHeader?: boolean };

const Row = memo(function Row({ cells, columns, styles, isHeader }: RowProps) {
  const fontScale = Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER);
  return (
    <Box role="row" style={isHeader ? styles.headerRow : styles.bodyRow}>
      {columns.map(({ align, minWidth, weight }, index) => (
        <MarkdownText
          key={index}
          role={isHeader ? 'columnheader' : 'cell'}
          nodes={cells[index] ?? []}
          styles={styles}
          style={[
            styles.body,
            isHeader ? styles.headerCell : styles.bodyCell,
            { width: scaleSize(minWidth, fontScale), flexGrow: weight, textAlign: align },
          ]}
        />
      ))}
    </Box>
  );
});
