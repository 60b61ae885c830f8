import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import type { Warn } from '@/core/media/storage/transport';
import { withEllipsis } from '@/core/media/withEllipsis';

const MAX_SHARE_TITLE_LENGTH = 80;

export function resolveShareTitle({ title, prompt }: { title?: string; prompt?: string }): string | undefined {
  return title?.trim() || withEllipsis(prompt?.trim() ?? '', MAX_SHARE_TITLE_LENGTH) || undefined;
}

export function buildShareMessage(url: string, title?: string): string {
  return title?.trim() ? `${title.trim()}\n${url}` : url;
}

/** Returns "" for a missing id. Without an origin it takes that of the web page, where there is one. */
export function generateMediaShareUrl(shortId: unknown, origin?: string, warn?: Warn): string {
  if (typeof shortId === 'string' && shortId) return `${origin || globalThis.location?.origin || ''}/p/${shortId}`;
  warn?.('generateMediaShareUrl', 'Invalid shortId');
  return '';
}

export function buildMediaShareUrl(shortId: unknown, baseUrl: string, warn?: Warn): string {
  return generateMediaShareUrl(shortId, stripTrailingSlashes(baseUrl), warn);
}
