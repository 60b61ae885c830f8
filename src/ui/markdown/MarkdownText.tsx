import type { ReactNode } from 'react';
import { Text, type TextProps } from 'react-native';
import type { InlineNode } from '@/core/markdown/types';
import { linkProps } from '@/ui/text/linkProps';
import { APP_MAX_FONT_SIZE_MULTIPLIER } from '@/ui/text/typography';
import type { MarkdownStyles } from './assistantMarkdownStyles';

type Props = TextProps & { nodes: InlineNode[]; styles: MarkdownStyles };

/** A run of text with its emphasis, code and links. */
export function MarkdownText({ nodes, styles, ...text }: Props) {
  return (
    <Text maxFontSizeMultiplier={APP_MAX_FONT_SIZE_MULTIPLIER} {...text}>
      {renderNodes(nodes, styles)}
    </Text>
  );
}

function renderNodes(nodes: InlineNode[], styles: MarkdownStyles): ReactNode[] {
  return nodes.map((node, index) => {
    if (typeof node === 'string') return node;
    if (node.kind === 'code') {
      return (
        <Text key={index} style={styles.codeInline}>
          {node.text}
        </Text>
      );
    }
    return (
      <Text key={index} style={styles[node.kind]} {...(node.kind === 'link' && linkProps(node.href))}>
        {renderNodes(node.children, styles)}
      </Text>
    );
  });
}
