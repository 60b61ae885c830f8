/*
 * Addresses under which a page shows the portal's files. An object URL has the app's own origin. Opened in a tab of its
 * own, a file with scripts in it would run with the app's rights, and could read its tokens.
 */
import { bytesToBase64 } from '@/core/values/base64';
import type { FileBytes } from './cacheFiles';

const SVG_TYPE = 'image/svg+xml';
const HARMLESS_TYPE = /^((image|audio|video)\/[\w.-]+|application\/(json|pdf))$/;

/** The type for a file's `Blob`. Whatever could hold a script counts as plain bytes, except pictures in SVG. */
export function safeFileType(mimeType: string | null | undefined): string {
  const [bareType = ''] = (mimeType ?? '').toLowerCase().split(';');
  const type = bareType.trim();
  return type === SVG_TYPE || HARMLESS_TYPE.test(type) ? type : 'application/octet-stream';
}

/** `content` is what the file holds. A picture in SVG gets a `data:` address, which has no origin. */
export function safeFileUrl(file: Blob, content: FileBytes): string {
  if (file.type !== SVG_TYPE) return URL.createObjectURL(file);
  const bytes = typeof content === 'string' ? new TextEncoder().encode(content) : content;
  return `data:${SVG_TYPE};base64,${bytesToBase64(bytes)}`;
}
