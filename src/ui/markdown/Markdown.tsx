import { memo, useCallback, useMemo, useState } from 'react';
import { createMarkdownReader } from '@/core/markdown/createMarkdownReader';
import type { TextDirection } from '@/core/markdown/textDirection';
import type { MarkdownBlock } from '@/core/markdown/types';
import type { MarkdownSize } from '@/theme/messageTypography';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Body } from './elements';
import { Grouped } from './Grouped';
import { Block } from './MarkdownBlocks';
import { leadAt } from './spokenLead';
import { useMarkdownStyles } from './useMarkdownStyles';

const BLOCKS_IN_A_GROUP = 8;

type Props = {
  text: string;
  /** More text will follow, or would have. Its end looks like what it was about to become. */
  isGrowing?: boolean;
  /** Of a paragraph that doesn't tell its own, such as "React היא ספרייה". */
  direction?: TextDirection;
  size?: MarkdownSize;
  /** Replaces the styles of an answer. Keep its identity stable. */
  styles?: MarkdownStyles;
  /** Makes each paragraph, heading and list entry an element for a phone's screen reader. The first begins with this. */
  spokenLead?: string;
  /** A browser may translate it with the page. Only for a text that doesn't change. */
  isTranslatable?: boolean;
};

/** When the text grows, only its last blocks are parsed again and only what has changed in them is rendered again. */
export const Markdown = memo(function Markdown(props: Props) {
  const { text, isGrowing, direction = 'ltr', size = 'body', styles: ownStyles, spokenLead, isTranslatable } = props;
  const answerStyles = useMarkdownStyles(size);
  const styles = ownStyles ?? answerStyles;
  const [read] = useState(createMarkdownReader);
  const blocks = useMemo(() => read(text, isGrowing), [read, text, isGrowing]);

  const renderBlock = useCallback(
    (block: MarkdownBlock, index: number) => (
      <Block key={index} block={block} around={direction} styles={styles} spokenLead={leadAt(index, spokenLead)} />
    ),
    [direction, styles, spokenLead],
  );
  return (
    <Body isTranslatable={isTranslatable}>
      <Grouped items={blocks} size={BLOCKS_IN_A_GROUP} renderItem={renderBlock} />
    </Body>
  );
});
