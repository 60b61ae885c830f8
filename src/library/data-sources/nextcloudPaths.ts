import { stripTrailingSlashes } from '@/core/auth/portalAddress';
import { asText, trimmedText } from '@/core/values/narrow';

type NextcloudFolder = { baseUrl?: string; username?: string; rootPath?: string };

const PATH_SLUG_LENGTH = 48;
const USER_SLUG_LENGTH = 32;

/** Stored ids depend on the order: the text is cut last, so a slug may end with "-". */
function toSlug(text: string, maxLength: number): string {
  const dashed = text.toLowerCase().replace(/[^a-z0-9]+/g, '-');
  return dashed.replace(/^-|-$/g, '').slice(0, maxLength);
}

/** The slug of the path's last two segments. */
export function rootPathToSlug(rootPath?: string): string {
  const segments = (asText(rootPath) ?? '').split('/').filter(Boolean);
  return toSlug(segments.slice(-2).join('-'), PATH_SLUG_LENGTH);
}

/** Made of the folder's path, else of the user name; null without either. */
export function suggestNextcloudSourceId({ rootPath, username }: NextcloudFolder): string | null {
  const slug = rootPathToSlug(rootPath) || toSlug(asText(username) ?? '', USER_SLUG_LENGTH);
  return slug ? `nc-${slug}` : null;
}

export function suggestNextcloudUserPrincipal(username?: string): string | null {
  const name = trimmedText(username);
  return name ? `nc:user:${name}` : null;
}

export function normalizeNextcloudRootPath(rootPath?: string): string {
  const path = stripTrailingSlashes(trimmedText(rootPath) ?? '');
  return path.startsWith('/') ? path : `/${path}`;
}

/** The user name is encoded; the root path is appended as it is. */
export function buildNextcloudDavRootUrl({ baseUrl, username, rootPath }: NextcloudFolder): string {
  const server = stripTrailingSlashes(asText(baseUrl) ?? '');
  const folder = stripTrailingSlashes(normalizeNextcloudRootPath(rootPath));
  return `${server}/remote.php/dav/files/${encodeURIComponent(trimmedText(username) ?? '')}${folder}`;
}
