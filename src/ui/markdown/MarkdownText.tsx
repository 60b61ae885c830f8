import type { ReactNode } from 'react';
import type { InlineNode } from '@/core/markdown/types';
import type { MarkdownStyles } from './assistantMarkdownStyles';
import { Link, Span, TextBlock, type TextBlockProps } from './elements';

type Props = TextBlockProps & { nodes: InlineNode[]; styles: MarkdownStyles };

/** A run of text with its emphasis, code and links. */
export function MarkdownText({ nodes, styles, ...text }: Props) {
  return <TextBlock {...text}>{renderNodes(nodes, styles)}</TextBlock>;
}

function renderNodes(nodes: InlineNode[], styles: MarkdownStyles): ReactNode[] {
  return nodes.map((node, index) => {
    if (typeof node === 'string') return node;
    if (node.kind === 'code') {
      return (
        <Span key={index} style={styles.codeInline}>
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
      <Span key={index} style={styles[node.kind]}>
        {renderNodes(node.children, styles)}
      </Span>
    );
  });
}
