import type { ReactNode } from 'react';
import { inlineText } from '@/core/markdown/inlineNodes';
import { directionOfText } from '@/core/markdown/textDirection';
import type { InlineNode } from '@/core/markdown/types';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Link, Span, TextBlock } from './elements';
import type { TextBlockProps } from './elementTypes';
import type { SpokenLead } from './spokenLead';

const TAGS = { strong: 'strong', em: 'em', strike: 's', link: 'span' } as const;

type Props = TextBlockProps & { nodes: InlineNode[]; styles: MarkdownStyles; spokenLead?: SpokenLead };

/** A run of text with its emphasis, code and links. */
export function MarkdownText({ nodes, styles, spokenLead, ...text }: Props) {
  const spokenText = spokenLead ? `${spokenLead} ${inlineText(nodes)}` : undefined;
  return (
    <TextBlock direction={directionOfText(nodes)} spokenText={spokenText} {...text}>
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
