// For a web page that shows a shared item.

export type VisitorPlatform = 'ios' | 'android' | 'desktop';

const DOWNLOAD_PAGES = {
  ios: 'https://apps.apple.com/app/brimora',
  android: 'https://play.google.com/store/apps/details?id=app.brimora',
  desktop: '/download',
};

export function generateSocialShareUrl(network: string, link: string, title: string, description?: string): string {
  const url = encodeURIComponent(link);
  const text = encodeURIComponent(description ? `${title} - ${description}` : title);
  switch (network.toLowerCase()) {
    case 'facebook':
      return `https://www.facebook.com/sharer/sharer.php?u=${url}`;
    case 'twitter':
    case 'x':
      return `https://x.com/intent/tweet?url=${url}&text=${text}`;
    case 'linkedin':
      return `https://www.linkedin.com/sharing/share-offsite/?url=${url}`;
    case 'threads':
      return `https://www.threads.net/intent/post?text=${text}%20${url}`;
    case 'whatsapp':
      return `https://wa.me/?text=${text}%20${url}`;
    case 'telegram':
      return `https://t.me/share/url?url=${url}&text=${text}`;
    case 'bluesky':
      return `https://bsky.app/intent/compose?text=${text}%20${url}`;
    case 'email': {
      const lead = description ? encodeURIComponent(description) : 'Check out this AI-generated media:';
      return `mailto:?subject=${encodeURIComponent(title)}&body=${lead}%0A%0A${url}`;
    }
    default:
      return link;
  }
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

export const getAppDownloadUrl = (platform = detectPlatform()) => DOWNLOAD_PAGES[platform];
