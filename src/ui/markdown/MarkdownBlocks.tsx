import { memo, useCallback } from 'react';
import { Platform } from 'react-native';
import { splitCodeIntoGroups } from '@/core/markdown/splitCodeIntoGroups';
import { directionOfBlocks, type TextDirection } from '@/core/markdown/textDirection';
import type { ListBlock, MarkdownBlock } from '@/core/markdown/types';
import { useTranslation } from '@/i18n/useTranslation';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Box } from './elements';
import { Grouped } from './Grouped';
import { HorizontalScroller } from './HorizontalScroller';
import { MarkdownTable } from './MarkdownTable';
import { MarkdownText } from './MarkdownText';
import { leadAt, type SpokenLead } from './spokenLead';

const ITEMS_IN_A_GROUP = 32;
const BULLETS = ['•', '◦', '▪'];

/** Where a block stands. */
type Place = {
  styles: MarkdownStyles;
  /** The direction of what it stands in. */
  around: TextDirection;
  isQuoted?: boolean;
  listDepth?: number;
  spokenLead: SpokenLead;
};

function MarkdownBlocks({ blocks, spokenLead, ...place }: Place & { blocks: MarkdownBlock[] }) {
  const lastIndex = blocks.length - 1;
  return blocks.map((block, index) => (
    <Block
      key={index}
      block={block}
      endsQuote={place.isQuoted && index === lastIndex}
      spokenLead={leadAt(index, spokenLead)}
      {...place}
    />
  ));
}

export const Block = memo(function Block({
  block,
  endsQuote,
  ...place
}: Place & { block: MarkdownBlock; endsQuote?: boolean }) {
  const { styles, around, isQuoted, listDepth, spokenLead } = place;
  switch (block.kind) {
    case 'paragraph':
      return (
        <MarkdownText
          tag={block.isTight ? 'div' : 'p'}
          nodes={block.children}
          around={around}
          styles={styles}
          spokenLead={spokenLead}
          style={[
            styles.body,
            isQuoted && styles.blockquoteText,
            !block.isTight && !endsQuote && styles.paragraph,
            listDepth !== undefined && styles[`${around}Side`],
          ]}
        />
      );
    case 'heading':
      return (
        <MarkdownText
          tag={`h${block.level}`}
          nodes={block.children}
          around={around}
          styles={styles}
          spokenLead={spokenLead}
          style={styles[`heading${block.level}`]}
        />
      );
    case 'code':
      return <CodeBlock text={block.text} styles={styles} spokenLead={spokenLead} />;
    case 'quote': {
      const direction = directionOfBlocks(block.children, around) ?? around;
      return (
        <Box tag="blockquote" direction={direction} style={styles.blockquote}>
          <MarkdownBlocks blocks={block.children} {...place} around={direction} isQuoted />
        </Box>
      );
    }
    case 'list':
      return <List list={block} {...place} />;
    case 'table':
      return <MarkdownTable table={block} around={around} styles={styles} spokenLead={spokenLead} />;
    case 'rule':
      return <Box tag="hr" style={styles.hr} />;
  }
});

type CodeProps = { text: string; styles: MarkdownStyles; spokenLead: SpokenLead };

function CodeBlock({ text, styles, spokenLead }: CodeProps) {
  const { t } = useTranslation();
  return (
    <HorizontalScroller label={t('common.chat.messages.codeBlock')} direction="ltr" style={styles.codeFrame}>
      <Box tag="pre" style={styles.codeLines}>
        {splitCodeIntoGroups(text).map((lines, index) => (
          <CodeLines key={index} text={lines} styles={styles} spokenLead={leadAt(index, spokenLead)} />
        ))}
      </Box>
    </HorizontalScroller>
  );
}

/** In a browser each line is a node of its own: what somebody selects in finished lines stays while more are written. */
const CodeLines = memo(function CodeLines({ text, styles, spokenLead }: CodeProps) {
  const nodes = Platform.OS === 'web' ? text.split(/(?<=\n)/) : [text];
  return (
    <MarkdownText direction="ltr" nodes={nodes} styles={styles} spokenLead={spokenLead} style={styles.codeBlock} />
  );
});

/** Undefined for a list that counts up, or that repeats its first number and so leaves the counting to Markdown. */
function findNumbersWithGaps({ start, numbers }: ListBlock): number[] | undefined {
  if (start === null || numbers[1] === start) return undefined;
  return numbers.some((number, index) => number !== start + index) ? numbers : undefined;
}

function List({ list, listDepth = 0, styles, around, isQuoted, spokenLead }: Place & { list: ListBlock }) {
  const { start, items } = list;
  const numbers = findNumbersWithGaps(list);
  const direction = (listDepth === 0 && directionOfBlocks([list], around)) || around;
  const renderItem = useCallback(
    (blocks: MarkdownBlock[], index: number) => (
      <ListItem
        key={index}
        number={start === null ? undefined : (numbers?.[index] ?? start + index)}
        blocks={blocks}
        around={direction}
        listDepth={listDepth}
        styles={styles}
        isQuoted={isQuoted}
        spokenLead={leadAt(index, spokenLead)}
      />
    ),
    [start, numbers, direction, listDepth, styles, isQuoted, spokenLead],
  );
  return (
    <Box tag={start === null ? 'ul' : 'ol'} direction={direction} style={listDepth === 0 && styles.list}>
      <Grouped items={items} size={ITEMS_IN_A_GROUP} renderItem={renderItem} />
    </Box>
  );
}

type ListItemProps = Place & {
  number: number | undefined;
  blocks: MarkdownBlock[];
  listDepth: number;
};

const ListItem = memo(function ListItem({ number, blocks, listDepth, spokenLead, ...place }: ListItemProps) {
  const { styles, around, isQuoted } = place;
  const marker = number === undefined ? BULLETS[listDepth % BULLETS.length] : `${number}.`;
  // The marker is read with the entry's text.
  const leadOfText = spokenLead === undefined ? undefined : `${spokenLead} ${marker}`.trim();
  return (
    <Box tag="li" value={number} style={styles.listItem}>
      <MarkdownText
        isMarker
        isSilent={spokenLead !== undefined}
        direction={around}
        nodes={[marker ?? '']}
        styles={styles}
        style={[styles.body, isQuoted && styles.blockquoteText, styles.listMarker]}
      />
      <Box style={styles.listContent}>
        <MarkdownBlocks blocks={blocks} listDepth={listDepth + 1} spokenLead={leadOfText} {...place} />
      </Box>
    </Box>
  );
});
