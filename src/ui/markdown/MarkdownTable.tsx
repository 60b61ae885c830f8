import { memo, useCallback, useMemo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { holdsLink, inlineText } from '@/core/markdown/inlineNodes';
import { directionOfBlocks, type TextDirection } from '@/core/markdown/textDirection';
import type { TableBlock, TableColumn, TableRow } from '@/core/markdown/types';
import { useTranslation } from '@/i18n/useTranslation';
import { getFontScale, scaleSize } from '@/ui/text/fontScale';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Box } from './elements';
import { Grouped } from './Grouped';
import { HorizontalScroller } from './HorizontalScroller';
import { MarkdownText } from './MarkdownText';
import { leadAt, type SpokenLead } from './spokenLead';

const ROWS_IN_A_GROUP = 32;

function cellStylesOf(columns: TableColumn[], textStyle: StyleProp<TextStyle>): StyleProp<TextStyle>[] {
  const fontScale = Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER);
  return columns.map(({ align, minWidth, weight }) => [
    textStyle,
    { width: scaleSize(minWidth, fontScale), flexGrow: weight, ...(align && { textAlign: align }) },
  ]);
}

type Props = { table: TableBlock; around: TextDirection; styles: MarkdownStyles; spokenLead: SpokenLead };

export function MarkdownTable({ table, around, styles, spokenLead }: Props) {
  const { t } = useTranslation();
  const { columns, header, rows } = table;
  const direction = directionOfBlocks([table], around) ?? around;
  const side = styles[`${direction}Side`];
  const headerCells = useMemo(
    () => cellStylesOf(columns, [styles.body, styles.headerCell, side]),
    [columns, styles, side],
  );
  const bodyCells = useMemo(() => cellStylesOf(columns, [styles.body, styles.bodyCell, side]), [columns, styles, side]);
  const renderRow = useCallback(
    (cells: TableRow, index: number) => (
      <Row
        key={index}
        cells={cells}
        around={direction}
        cellStyles={bodyCells}
        styles={styles}
        spokenLead={leadAt(1, spokenLead)}
      />
    ),
    [direction, bodyCells, styles, spokenLead],
  );
  return (
    <HorizontalScroller label={t('common.chat.messages.table')} direction={direction} style={styles.tableFrame}>
      <Box tag="table" style={styles.table}>
        <Box tag="thead">
          <Row
            cells={header}
            around={direction}
            cellStyles={headerCells}
            styles={styles}
            spokenLead={spokenLead}
            isHeader
          />
        </Box>
        <Grouped tag="tbody" items={rows} size={ROWS_IN_A_GROUP} renderItem={renderRow} />
      </Box>
    </HorizontalScroller>
  );
}

type RowProps = {
  cells: TableRow;
  around: TextDirection;
  cellStyles: StyleProp<TextStyle>[];
  styles: MarkdownStyles;
  spokenLead: SpokenLead;
  isHeader?: boolean;
};

const Row = memo(function Row({ cells, around, cellStyles, styles, spokenLead, isHeader }: RowProps) {
  // A phone's screen reader takes a row as one element, unless that would put a link in it out of reach.
  const isOneElement = spokenLead !== undefined && !cells.some(holdsLink);
  const spokenText = isOneElement ? [spokenLead, cells.map(inlineText).join(', ')].join(' ').trim() : undefined;
  return (
    <Box tag="tr" spokenText={spokenText} style={isHeader ? styles.headerRow : styles.bodyRow}>
      {cellStyles.map((style, index) => (
        <MarkdownText
          key={index}
          tag={isHeader ? 'th' : 'td'}
          nodes={cells[index] ?? []}
          around={around}
          styles={styles}
          spokenLead={leadAt(index, spokenLead)}
          isSilent={isOneElement}
          style={style}
        />
      ))}
    </Box>
  );
});
