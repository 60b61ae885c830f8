import { attribute, type TokenNode } from './tokenTree';
import type { InlineNode } from './types';

const OPENABLE_ADDRESS = /^(?:https?:\/\/|mailto:|tel:)/i;
const EMPHASIS_KINDS = { strong_open: 'strong', em_open: 'em', s_open: 'strike' } as const;

/** An answer can be steered by any page the model has read, so its links must not reach other apps or run code. */
export function isOpenableLink(address: string): boolean {
  return OPENABLE_ADDRESS.test(address);
}

export function inlineText(nodes: readonly InlineNode[]): string {
  return nodes
    .map((node) => {
      if (typeof node === 'string') return node;
      return node.kind === 'code' ? node.text : inlineText(node.children);
    })
    .join('');
}

function linkOrText(href: string, children: InlineNode[]): InlineNode[] {
  return isOpenableLink(href) ? [{ kind: 'link', href, children: children.length > 0 ? children : [href] }] : children;
}

function toInlineNode(node: TokenNode, isInLink: boolean): InlineNode[] {
  const { type, content } = node.token;
  switch (type) {
    case 'softbreak':
    case 'hardbreak':
      return ['\n'];
    case 'code_inline':
      return [{ kind: 'code', text: content }];
    case 'strong_open':
    case 'em_open':
    case 's_open':
      return [{ kind: EMPHASIS_KINDS[type], children: toInlineNodes(node.children, isInLink) }];
    case 'link_open':
    case 'image': {
      // An image is offered as a link: loading it unasked would send whatever the model put into its address.
      const children = toInlineNodes(node.children, true);
      return isInLink ? children : linkOrText(attribute(node, type === 'image' ? 'src' : 'href'), children);
    }
    case 'inline':
      return toInlineNodes(node.children, isInLink);
    default:
      return content ? [content] : [];
  }
}

export function toInlineNodes(nodes: readonly TokenNode[], isInLink = false): InlineNode[] {
  return nodes.flatMap((node) => toInlineNode(node, isInLink));
}
