import { memo, useCallback } from 'react';
import { splitCodeIntoGroups } from '@/core/markdown/splitCodeIntoGroups';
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
          nodes={block.children}
          styles={styles}
          style={[styles.body, isQuoted && styles.blockquoteText, !block.isTight && !endsQuote && styles.paragraph]}
        />
      );
    case 'heading':
      return (
        <MarkdownText
          role="heading"
          aria-level={block.level}
          nodes={block.children}
          styles={styles}
          style={styles[`heading${block.level}`]}
        />
      );
    case 'code':
      return <CodeBlock text={block.text} styles={styles} />;
    case 'quote':
      return (
        <Box style={styles.blockquote}>
          <MarkdownBlocks blocks={block.children} {...place} isQuoted />
        </Box>
      );
    case 'list':
      return <List list={block} {...place} />;
    case 'table':
      return <MarkdownTable table={block} styles={styles} />;
    case 'rule':
      return <Box role="separator" style={styles.hr} />;
  }
});

function CodeBlock({ text, styles }: { text: string; styles: MarkdownStyles }) {
  const { t } = useTranslation();
  return (
    <SidewaysScroller label={t('common.chat.messages.codeBlock')} style={styles.codeFrame}>
      <Box style={styles.codeLines}>
        {splitCodeIntoGroups(text).map((lines, index) => (
          <CodeLines key={index} lines={lines} styles={styles} />
        ))}
      </Box>
    </SidewaysScroller>
  );
}

const CodeLines = memo(function CodeLines({ lines, styles }: { lines: string; styles: MarkdownStyles }) {
  return <MarkdownText nodes={[lines]} styles={styles} style={styles.codeBlock} />;
});

function List({ list: { start, items }, listDepth = 0, styles, isQuoted }: Place & { list: ListBlock }) {
  const renderItem = useCallback(
    (blocks: MarkdownBlock[], index: number) => {
      const marker = start === null ? BULLETS[listDepth % BULLETS.length] : `${start + index}.`;
      return (
        <ListItem
          key={index}
          marker={marker ?? ''}
          blocks={blocks}
          listDepth={listDepth + 1}
          styles={styles}
          isQuoted={isQuoted}
        />
      );
    },
    [start, listDepth, styles, isQuoted],
  );
  return (
    <Box role="list" style={listDepth === 0 && styles.list}>
      <Grouped items={items} size={ITEMS_IN_A_GROUP} renderItem={renderItem} />
    </Box>
  );
}

const ListItem = memo(function ListItem({ marker, ...content }: Place & { marker: string; blocks: MarkdownBlock[] }) {
  const { styles, isQuoted } = content;
  return (
    <Box role="listitem" style={styles.listItem}>
      <MarkdownText
        nodes={[marker]}
        styles={styles}
        style={[styles.body, isQuoted && styles.blockquoteText, styles.listMarker]}
      />
      <Box style={styles.listContent}>
        <MarkdownBlocks {...content} />
      </Box>
    </Box>
  );
});
