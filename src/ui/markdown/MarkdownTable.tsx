import { memo } from 'react';
import { View } from 'react-native';
import type { TableBlock, TableColumn, TableRow } from '@/core/markdown/types';
import { useTranslation } from '@/i18n/useTranslation';
import { getFontScale, scaleSize } from '@/ui/text/fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { MarkdownText } from './MarkdownText';
import { SidewaysScroller } from './SidewaysScroller';

export function MarkdownTable({ table, styles }: { table: TableBlock; styles: MarkdownStyles }) {
  const { t } = useTranslation();
  return (
    <SidewaysScroller label={t('common.chat.messages.table')} style={styles.tableFrame}>
      <View role="table" style={styles.table}>
        <Row cells={table.header} columns={table.columns} styles={styles} isHeader />
        {table.rows.map((cells, index) => (
          <Row key={index} cells={cells} columns={table.columns} styles={styles} />
        ))}
      </View>
    </SidewaysScroller>
  );
}

type RowProps = { cells: TableRow; columns: TableColumn[]; styles: MarkdownStyles; isHeader?: boolean };

const Row = memo(function Row({ cells, columns, styles, isHeader }: RowProps) {
  const fontScale = Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER);
  return (
    <View role="row" style={isHeader ? styles.headerRow : styles.bodyRow}>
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
    </View>
  );
});
