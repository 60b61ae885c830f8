import { memo, useCallback, useMemo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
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

function cellStylesOf(columns: TableColumn[], textStyle: StyleProp<TextStyle>): StyleProp<TextStyle>[] {
  const fontScale = Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER);
  return columns.map(({ align, minWidth, weight }) => [
    textStyle,
    { width: scaleSize(minWidth, fontScale), flexGrow: weight, textAlign: align },
  ]);
}

export function MarkdownTable({
  table: { columns, header, rows },
  styles,
}: {
  table: TableBlock;
  styles: MarkdownStyles;
}) {
  const { t } = useTranslation();
  const headerCells = useMemo(() => cellStylesOf(columns, [styles.body, styles.headerCell]), [columns, styles]);
  const bodyCells = useMemo(() => cellStylesOf(columns, [styles.body, styles.bodyCell]), [columns, styles]);
  const renderRow = useCallback(
    (cells: TableRow, index: number) => <Row key={index} cells={cells} cellStyles={bodyCells} styles={styles} />,
    [bodyCells, styles],
  );
  return (
    <SidewaysScroller label={t('common.chat.messages.table')} style={styles.tableFrame}>
      <Box role="table" style={styles.table}>
        <Row cells={header} cellStyles={headerCells} styles={styles} isHeader />
        <Grouped items={rows} size={ROWS_IN_A_GROUP} renderItem={renderRow} />
      </Box>
    </SidewaysScroller>
  );
}

type RowProps = { cells: TableRow; cellStyles: StyleProp<TextStyle>[]; styles: MarkdownStyles; isHeader?: boolean };

const Row = memo(function Row({ cells, cellStyles, styles, isHeader }: RowProps) {
  return (
    <Box role="row" style={isHeader ? styles.headerRow : styles.bodyRow}>
      {cellStyles.map((style, index) => (
        <MarkdownText
          key={index}
          role={isHeader ? 'columnheader' : 'cell'}
          nodes={cells[index] ?? []}
          styles={styles}
          style={style}
        />
      ))}
    </Box>
  );
});
