import type { ReactNode } from 'react';
import { Platform } from 'react-native';
import { inlineText } from '@/core/markdown/inlineNodes';
import { directionOfText, type TextDirection } from '@/core/markdown/textDirection';
import type { InlineNode } from '@/core/markdown/types';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Link, Span, TextBlock } from './elements';
import type { TextBlockProps } from './elementTypes';
import type { SpokenLead } from './spokenLead';

/** An invisible letter. A phone goes by the first one, which may stand in a foreign name. */
const RIGHT_TO_LEFT_MARK = '\u200f';

const TAGS = { strong: 'strong', em: 'em', strike: 's', link: 'span' } as const;

type Props = TextBlockProps & {
  nodes: InlineNode[];
  styles: MarkdownStyles;
  spokenLead?: SpokenLead;
  /** The direction of what it stands in. */
  around?: TextDirection;
};

/** A run of text with its emphasis, code and links. */
export function MarkdownText({ nodes, styles, spokenLead, around = 'ltr', ...text }: Props) {
  const spokenText = spokenLead ? `${spokenLead} ${inlineText(nodes)}` : undefined;
  // From right to left, the figures of "050 123" or "12 / 4 = 3" would change places.
  const direction = directionOfText(nodes, around) ?? 'ltr';
  return (
    <TextBlock direction={direction} spokenText={spokenText} {...text}>
      {Platform.OS !== 'web' && direction === 'rtl' && !directionOfText(nodes, 'ltr') && RIGHT_TO_LEFT_MARK}
      {renderNodes(nodes, styles)}
    </TextBlock>
  );
}

function renderNodes(nodes: InlineNode[], styles: MarkdownStyles): ReactNode[] {
  return nodes.map((node, index) => {
    if (typeof node === 'string') return node;
    if (node.kind === 'code') {
      return (
        <Span key={index} tag="code" style={styles.codeInline}>
          {node.text}
        </Span>
      );
    }
    if (node.kind === 'link' && node.href) {
      return (
        <Link key={index} href={node.href} style={styles.link}>
          {renderNodes(node.children, styles)}
        </Link>
      );
    }
    return (
      <Span key={index} tag={TAGS[node.kind]} style={styles[node.kind]}>
        {renderNodes(node.children, styles)}
      </Span>
    );
  });
}
