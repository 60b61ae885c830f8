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
import { MarkdownText } from './MarkdownText';
import { SidewaysScroller } from './SidewaysScroller';
import { leadAt, type SpokenLead } from './spokenLead';

const ROWS_IN_A_GROUP = 32;

function cellStylesOf(
  columns: TableColumn[],
  textStyle: StyleProp<TextStyle>,
  direction: TextDirection | undefined,
): StyleProp<TextStyle>[] {
  const startSide = direction === 'rtl' ? 'right' : 'left';
  const fontScale = Math.min(getFontScale(), APP_MAX_FONT_SIZE_MULTIPLIER);
  return columns.map(({ align, minWidth, weight }) => [
    textStyle,
    { width: scaleSize(minWidth, fontScale), flexGrow: weight, textAlign: align ?? startSide },
  ]);
}

type Props = { table: TableBlock; styles: MarkdownStyles; spokenLead: SpokenLead };

export function MarkdownTable({ table, styles, spokenLead }: Props) {
  const { t } = useTranslation();
  const { columns, header, rows } = table;
  const direction = directionOfBlocks([table]);
  const headerCells = useMemo(
    () => cellStylesOf(columns, [styles.body, styles.headerCell], direction),
    [columns, styles, direction],
  );
  const bodyCells = useMemo(
    () => cellStylesOf(columns, [styles.body, styles.bodyCell], direction),
    [columns, styles, direction],
  );
  const renderRow = useCallback(
    (cells: TableRow, index: number) => (
      <Row key={index} cells={cells} cellStyles={bodyCells} styles={styles} spokenLead={leadAt(1, spokenLead)} />
    ),
    [bodyCells, styles, spokenLead],
  );
  return (
    <SidewaysScroller label={t('common.chat.messages.table')} direction={direction} style={styles.tableFrame}>
      <Box tag="table" style={styles.table}>
        <Box tag="thead">
          <Row cells={header} cellStyles={headerCells} styles={styles} spokenLead={spokenLead} isHeader />
        </Box>
        <Grouped tag="tbody" items={rows} size={ROWS_IN_A_GROUP} renderItem={renderRow} />
      </Box>
    </SidewaysScroller>
  );
}

type RowProps = {
  cells: TableRow;
  cellStyles: StyleProp<TextStyle>[];
  styles: MarkdownStyles;
  spokenLead: SpokenLead;
  isHeader?: boolean;
};

const Row = memo(function Row({ cells, cellStyles, styles, spokenLead, isHeader }: RowProps) {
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
          styles={styles}
          spokenLead={leadAt(index, spokenLead)}
          isSilent={isOneElement}
          style={style}
        />
      ))}
    </Box>
  );
});
