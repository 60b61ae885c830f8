import { memo, useCallback } from 'react';
import { splitCodeIntoGroups } from '@/core/markdown/splitCodeIntoGroups';
import { directionOfBlocks, type TextDirection } from '@/core/markdown/textDirection';
import type { ListBlock, MarkdownBlock } from '@/core/markdown/types';
import { useTranslation } from '@/i18n/useTranslation';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Box } from './elements';
import { Grouped } from './Grouped';
import { MarkdownTable } from './MarkdownTable';
import { MarkdownText } from './MarkdownText';
import { SidewaysScroller } from './SidewaysScroller';

const ITEMS_IN_A_GROUP = 32;
const BULLETS = ['•', '◦', '▪'];

/** Where a block stands. */
type Place = { styles: MarkdownStyles; isQuoted?: boolean; listDepth?: number };

function MarkdownBlocks({ blocks, ...place }: Place & { blocks: MarkdownBlock[] }) {
  const lastIndex = blocks.length - 1;
  return blocks.map((block, index) => (
    <Block key={index} block={block} endsQuote={place.isQuoted && index === lastIndex} {...place} />
  ));
}

export const Block = memo(function Block({
  block,
  endsQuote,
  ...place
}: Place & { block: MarkdownBlock; endsQuote?: boolean }) {
  const { styles, isQuoted } = place;
  switch (block.kind) {
    case 'paragraph':
      return (
        <MarkdownText
          tag={block.isTight ? 'div' : 'p'}
          nodes={block.children}
          styles={styles}
          style={[styles.body, isQuoted && styles.blockquoteText, !block.isTight && !endsQuote && styles.paragraph]}
        />
      );
    case 'heading':
      return (
        <MarkdownText
          tag={`h${block.level}`}
          nodes={block.children}
          styles={styles}
          style={styles[`heading${block.level}`]}
        />
      );
    case 'code':
      return <CodeBlock text={block.text} styles={styles} />;
    case 'quote':
      return (
        <Box tag="blockquote" direction={directionOfBlocks(block.children)} style={styles.blockquote}>
          <MarkdownBlocks blocks={block.children} {...place} isQuoted />
        </Box>
      );
    case 'list':
      return <List list={block} {...place} />;
    case 'table':
      return <MarkdownTable table={block} styles={styles} />;
    case 'rule':
      return <Box tag="hr" style={styles.hr} />;
  }
});

function CodeBlock({ text, styles }: { text: string; styles: MarkdownStyles }) {
  const { t } = useTranslation();
  return (
    <SidewaysScroller label={t('common.chat.messages.codeBlock')} style={styles.codeFrame}>
      <Box tag="pre" direction="ltr" style={styles.codeLines}>
        {splitCodeIntoGroups(text).map((lines, index) => (
          <CodeLines key={index} lines={lines} styles={styles} />
        ))}
      </Box>
    </SidewaysScroller>
  );
}

const CodeLines = memo(function CodeLines({ lines, styles }: { lines: string; styles: MarkdownStyles }) {
  return <MarkdownText direction="ltr" nodes={[lines]} styles={styles} style={styles.codeBlock} />;
});

function List({ list, listDepth = 0, styles, isQuoted }: Place & { list: ListBlock }) {
  const { start, items } = list;
  const direction = directionOfBlocks([list]);
  const renderItem = useCallback(
    (blocks: MarkdownBlock[], index: number) => (
      <ListItem
        key={index}
        number={start === null ? undefined : start + index}
        blocks={blocks}
        listDirection={direction}
        listDepth={listDepth}
        styles={styles}
        isQuoted={isQuoted}
      />
    ),
    [start, direction, listDepth, styles, isQuoted],
  );
  return (
    <Box tag={start === null ? 'ul' : 'ol'} style={listDepth === 0 && styles.list}>
      <Grouped items={items} size={ITEMS_IN_A_GROUP} renderItem={renderItem} />
    </Box>
  );
}

type ListItemProps = Place & {
  number: number | undefined;
  blocks: MarkdownBlock[];
  /** For an item without a letter. */
  listDirection: TextDirection | undefined;
  listDepth: number;
};

const ListItem = memo(function ListItem({ number, blocks, listDirection, listDepth, ...place }: ListItemProps) {
  const { styles, isQuoted } = place;
  const marker = number === undefined ? BULLETS[listDepth % BULLETS.length] : `${number}.`;
  return (
    <Box tag="li" value={number} direction={directionOfBlocks(blocks) ?? listDirection} style={styles.listItem}>
      <MarkdownText
        isMarker
        nodes={[marker ?? '']}
        styles={styles}
        style={[styles.body, isQuoted && styles.blockquoteText, styles.listMarker]}
      />
      <Box style={styles.listContent}>
        <MarkdownBlocks blocks={blocks} listDepth={listDepth + 1} {...place} />
      </Box>
    </Box>
  );
});
