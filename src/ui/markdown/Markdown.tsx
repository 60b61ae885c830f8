import { memo, useMemo, useState } from 'react';
import { View } from 'react-native';
import { shallow } from 'zustand/shallow';
import { createMarkdownReader } from '@/core/markdown/createMarkdownReader';
import type { MarkdownBlock } from '@/core/markdown/types';
import type { MarkdownSize } from '@/theme/messageTypography';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { MarkdownBlocks } from './MarkdownBlocks';
import { useMarkdownStyles } from './useMarkdownStyles';

/** Layout and paint skip a finished group as a whole, where they would visit every block of a flat run. */
const BLOCKS_IN_A_GROUP = 8;

/** When the text grows, only its last blocks are parsed again and only what has changed in them is drawn again. */
export const Markdown = memo(function Markdown({ text, size = 'body' }: { text: string; size?: MarkdownSize }) {
  const styles = useMarkdownStyles(size);
  const [read] = useState(createMarkdownReader);
  const blocks = useMemo(() => read(text), [read, text]);

  return Array.from({ length: Math.ceil(blocks.length / BLOCKS_IN_A_GROUP) }, (_, group) => (
    <BlockGroup
      key={group}
      blocks={blocks.slice(group * BLOCKS_IN_A_GROUP, (group + 1) * BLOCKS_IN_A_GROUP)}
      styles={styles}
    />
  ));
});

const BlockGroup = memo(
  function BlockGroup({ blocks, styles }: { blocks: MarkdownBlock[]; styles: MarkdownStyles }) {
    return (
      <View>
        <MarkdownBlocks blocks={blocks} styles={styles} />
      </View>
    );
  },
  (before, now) => before.styles === now.styles && shallow(before.blocks, now.blocks),
);
