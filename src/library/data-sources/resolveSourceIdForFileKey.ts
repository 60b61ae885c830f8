import { asText, trimmedText } from '@/core/values/narrow';
import type { Maybe } from '@/library/values/records';

export const KNOWN_CONNECTOR_TYPE_PREFIXES: readonly string[] = ['nextcloud', 'local', 'smb', 'cifs', 'onedrive'];

type Options = { preferredReadSourceId?: string; preferred_read_source_id?: string };

/** A file key is "source id:path", or "connector type:path", which names no source. */
export function resolveSourceIdForFileKey(fileKey: string, options?: Maybe<Options>): string | null {
  const preferred = trimmedText(options?.preferredReadSourceId) ?? trimmedText(options?.preferred_read_source_id);
  if (preferred) return preferred;

  const [prefix = '', path] = asText(fileKey)?.split(':') ?? [];
  const name = prefix.trim().toLowerCase();
  return path !== undefined && name !== '' && !KNOWN_CONNECTOR_TYPE_PREFIXES.includes(name) ? prefix : null;
}
