// For a web page that shows a shared item.

export type VisitorPlatform = 'ios' | 'android' | 'desktop';

type Network = 'facebook' | 'x' | 'linkedin' | 'threads' | 'whatsapp' | 'telegram' | 'bluesky';

/** The settings of whoever hosts the page. A network's address is that of its share form, without a query. */
export type SharePageAddresses = {
  networks: Partial<Record<Network, string>>;
  downloadPages: Record<VisitorPlatform, string>;
};

type Query = (encodedLink: string, encodedText: string) => string;

const linkBesideText: Query = (link, text) => `url=${link}&text=${text}`;
const linkInText: Query = (link, text) => `text=${text}%20${link}`;

const QUERIES: [Network, Query][] = [
  ['facebook', (link) => `u=${link}`],
  ['x', linkBesideText],
  ['linkedin', (link) => `url=${link}`],
  ['threads', linkInText],
  ['whatsapp', linkInText],
  ['telegram', linkBesideText],
  ['bluesky', linkInText],
];

function emailLink(link: string, title: string, description?: string): string {
  const lead = description ? encodeURIComponent(description) : 'Check out this AI-generated media:';
  return `mailto:?subject=${encodeURIComponent(title)}&body=${lead}%0A%0A${encodeURIComponent(link)}`;
}

export function createSharePageLinks({ networks, downloadPages }: SharePageAddresses) {
  /** Returns the link itself for a network that is unknown or has no address. */
  function generateSocialShareUrl(network: string, link: string, title: string, description?: string): string {
    const name = network.toLowerCase().replace(/^twitter$/, 'x');
    if (name === 'email') return emailLink(link, title, description);
    const [known, query] = QUERIES.find(([candidate]) => candidate === name) ?? [];
    const address = known && networks[known];
    if (!address || !query) return link;
    const text = description ? `${title} - ${description}` : title;
    return `${address}?${query(encodeURIComponent(link), encodeURIComponent(text))}`;
  }

  return { generateSocialShareUrl, getAppDownloadUrl: (platform = detectPlatform()) => downloadPages[platform] };
}

export async function copyShareUrlToClipboard(link: string): Promise<void> {
  const clipboard = globalThis.navigator?.clipboard;
  if (!clipboard) throw new Error('Clipboard API not available');
  await clipboard.writeText(link);
}

export function detectPlatform(): VisitorPlatform {
  const agent = globalThis.navigator?.userAgent ?? '';
  if (/iphone|ipad|ipod/i.test(agent)) return 'ios';
  return /android/i.test(agent) ? 'android' : 'desktop';
}
