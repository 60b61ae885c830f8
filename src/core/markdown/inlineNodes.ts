import { hostnameFromUrl } from '@/core/web-tools/sourceCards';
import { parser } from './parser';
import { attribute, type TokenNode } from './tokenTree';
import type { InlineNode } from './types';

const OPENABLE_SCHEMES = ['https://', 'http://', 'mailto:', 'tel:'];
const EMPHASIS_KINDS = { strong_open: 'strong', em_open: 'em', s_open: 'strike' } as const;

/** An answer can be steered by any page the model has read, so its links must not reach other apps or run code. */
export function isOpenableLink(address: string): boolean {
  return OPENABLE_SCHEMES.some((scheme) => address.toLowerCase().startsWith(scheme));
}

function mayBecomeOpenable(begun: string): boolean {
  return isOpenableLink(begun) || OPENABLE_SCHEMES.some((scheme) => scheme.startsWith(begun.toLowerCase()));
}

export function inlineText(nodes: readonly InlineNode[]): string {
  return nodes
    .map((node) => {
      if (typeof node === 'string') return node;
      return node.kind === 'code' ? node.text : inlineText(node.children);
    })
    .join('');
}

export const holdsLink = (nodes: readonly InlineNode[]): boolean =>
  nodes.some(
    (node) => typeof node !== 'string' && node.kind !== 'code' && (node.kind === 'link' || holdsLink(node.children)),
  );

/** "[https://bank.example](https://evil.example)" leads elsewhere than it says, and a phone doesn't show where. */
function namesOtherSite(label: string, address: string): boolean {
  const [, named] = /(?:https?:\/\/|\b(?=www\.))([^\s…/]+\.\w+)/i.exec(label) ?? [];
  // The parser has written an "ü" in the address as "xn--".
  const site = named && hostnameFromUrl(parser.normalizeLink(`https://${named}`));
  return site !== undefined && !`.${hostnameFromUrl(address)}`.endsWith(`.${site}`);
}

function linkOrText(address: string, text: InlineNode[], isGrowing: boolean): InlineNode[] {
  const children = text.length > 0 ? text : [address];
  if (isGrowing) return mayBecomeOpenable(address) ? [{ kind: 'link', children }] : text;
  if (!isOpenableLink(address)) return text;
  return [{ kind: 'link', href: address, children: namesOtherSite(inlineText(text), address) ? [address] : children }];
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
      const address = attribute(node, type === 'image' ? 'src' : 'href');
      return isInLink ? children : linkOrText(address, children, node.token.meta?.isGrowing === true);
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
