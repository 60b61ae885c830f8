/*
 * Portal files as object URLs, for a browser's image and video elements. Views of one path share one fetch, which is
 * given up when the last of them goes: a browser has only six connections to the portal. What has arrived is kept for
 * rows that come back, the least recently used going first.
 */
import { downloadFile } from '@/api/client/downloadFile';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { safeFileUrl, safeFileType } from '@/platform/files/safeFileUrl';

const MAX_KEPT_FILES = 240;
const MAX_KEPT_BYTES = 128 * 1024 * 1024;

interface Entry {
  holders: number;
  fetching: AbortController;
  objectUrl: Promise<string>;
  arrived?: { objectUrl: string; size: number };
}

const entries = new Map<string, Entry>();

function drop(path: string, entry: Entry): void {
  entry.fetching.abort();
  if (entry.arrived) URL.revokeObjectURL(entry.arrived.objectUrl);
  if (entries.get(path) === entry) entries.delete(path);
}

function dropOldest(): void {
  let bytes = Array.from(entries.values()).reduce((sum, { arrived }) => sum + (arrived?.size ?? 0), 0);
  for (const [path, entry] of entries) {
    if (entries.size <= MAX_KEPT_FILES && bytes <= MAX_KEPT_BYTES) return;
    if (entry.holders > 0) continue;
    bytes -= entry.arrived?.size ?? 0;
    drop(path, entry);
  }
}

function startFetch(path: string): Entry {
  const fetching = new AbortController();
  const objectUrl = downloadFile(path, { signal: fetching.signal }).then(
    ({ bytes, mimeType }) => {
      const address = safeFileUrl(new Blob([bytes], { type: safeFileType(mimeType) }), bytes);
      entry.arrived = { objectUrl: address, size: bytes.length };
      return address;
    },
    (error: unknown) => {
      drop(path, entry);
      throw error;
    },
  );
  const entry: Entry = { holders: 0, fetching, objectUrl };
  return entry;
}

export function peekObjectUrl(path: string): string | undefined {
  return entries.get(path)?.arrived?.objectUrl;
}

/** For a file that its view couldn't show: the next view fetches it anew. */
export function forgetObjectUrl(path: string): void {
  const entry = entries.get(path);
  if (entry) drop(path, entry);
}

/** The object URL stays valid until `release`, or until the session ends. */
export function holdObjectUrl(path: string): { objectUrl: Promise<string>; release: () => void } {
  const entry = entries.get(path) ?? startFetch(path);
  entries.delete(path);
  entries.set(path, entry);
  entry.holders += 1;
  return {
    objectUrl: entry.objectUrl,
    release() {
      entry.holders -= 1;
      if (entry.holders === 0 && !entry.arrived) drop(path, entry);
      dropOldest();
    },
  };
}

onSessionEnd(() => entries.forEach((entry, path) => drop(path, entry)));
