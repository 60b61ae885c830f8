import { memo } from 'react';
import { View } from 'react-native';
import type { ListBlock, MarkdownBlock } from '@/core/markdown/types';
import { useTranslation } from '@/i18n/useTranslation';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { MarkdownTable } from './MarkdownTable';
import { MarkdownText } from './MarkdownText';
import { SidewaysScroller } from './SidewaysScroller';

const BULLETS = ['•', '◦', '▪'];

/** Where a block stands. */
type Place = { styles: MarkdownStyles; isQuoted?: boolean; listDepth?: number };

export function MarkdownBlocks({ blocks, ...place }: Place & { blocks: MarkdownBlock[] }) {
  const lastIndex = blocks.length - 1;
  return blocks.map((block, index) => (
    <Block key={index} block={block} endsQuote={place.isQuoted && index === lastIndex} {...place} />
  ));
}

const Block = memo(function Block({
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
        <View style={styles.blockquote}>
          <MarkdownBlocks blocks={block.children} {...place} isQuoted />
        </View>
      );
    case 'list':
      return <List list={block} {...place} />;
    case 'table':
      return <MarkdownTable table={block} styles={styles} />;
    case 'rule':
      return <View role="separator" style={styles.hr} />;
  }
});

function CodeBlock({ text, styles }: { text: string; styles: MarkdownStyles }) {
  const { t } = useTranslation();
  return (
    <SidewaysScroller label={t('common.chat.messages.codeBlock')} style={styles.codeFrame}>
      <MarkdownText nodes={[text]} styles={styles} style={styles.codeBlock} />
    </SidewaysScroller>
  );
}

function List({ list: { start, items }, listDepth = 0, ...place }: Place & { list: ListBlock }) {
  const markerOf = (index: number) => (start === null ? BULLETS[listDepth % BULLETS.length] : `${start + index}.`);
  return (
    <View role="list" style={listDepth === 0 && place.styles.list}>
      {items.map((blocks, index) => (
        <ListItem key={index} marker={markerOf(index) ?? ''} blocks={blocks} listDepth={listDepth + 1} {...place} />
      ))}
    </View>
  );
}

const ListItem = memo(function ListItem({ marker, ...content }: Place & { marker: string; blocks: MarkdownBlock[] }) {
  const { styles, isQuoted } = content;
  return (
    <View role="listitem" style={styles.listItem}>
      <MarkdownText
        nodes={[marker]}
        styles={styles}
        style={[styles.body, isQuoted && styles.blockquoteText, styles.listMarker]}
      />
      <View style={styles.listContent}>
        <MarkdownBlocks {...content} />
      </View>
    </View>
  );
});
