import { joinPresent, localDate } from '@/core/mentions/sources/rowTexts';
import type { MentionBrowserItem, MentionHttpAdapter, MentionHttpOptions } from '@/core/mentions/types';
import { asList, asRecord, asText, finiteNumber } from '@/core/values/narrow';
import { getHttpErrorMessage, getHttpPayloadErrorMessage } from './httpErrorMessages';

const SIZE_UNITS = ['B', 'KB', 'MB', 'GB'];

type OneDriveItem = {
  id: string;
  name: string;
  type: 'folder' | 'file';
  /** In bytes. */
  size: number;
  mimeType?: string;
  lastModified?: string;
  webUrl?: string;
};

type OneDriveResult = { ok: true; items: MentionBrowserItem[] } | { ok: false; errorMessage: string };

export function normalizeOneDriveItem(value: unknown): OneDriveItem | undefined {
  const item = asRecord(value) ?? {};
  const [id, name, type] = [asText(item.id), asText(item.name), asText(item.type)];
  if (!id || !name || (type !== 'folder' && type !== 'file')) return undefined;
  return {
    id,
    name,
    type,
    size: finiteNumber(item.size) ?? 0,
    mimeType: asText(item.mimeType),
    lastModified: asText(item.lastModified),
    webUrl: asText(item.webUrl),
  };
}

export function normalizeOneDriveItems(values: unknown): OneDriveItem[] {
  return asList(values).flatMap((value) => normalizeOneDriveItem(value) ?? []);
}

/** Folders come first. */
export function sortOneDriveItems(items: readonly OneDriveItem[]): OneDriveItem[] {
  const rank = ({ type }: OneDriveItem) => (type === 'folder' ? 0 : 1);
  return [...items].sort((a, b) => rank(a) - rank(b) || a.name.localeCompare(b.name));
}

export function formatOneDriveFileSize(bytes: number): string {
  if (!Number.isFinite(bytes) || bytes <= 0) return '0 B';
  let value = bytes;
  let unit = 0;
  for (; value >= 1024 && unit < SIZE_UNITS.length - 1; unit++) value /= 1024;
  return `${value.toFixed(value >= 10 || unit === 0 ? 0 : 1)} ${SIZE_UNITS[unit]}`;
}

export function mapOneDriveItemToMentionBrowserItem(item: OneDriveItem): MentionBrowserItem {
  const { id, name, type, ...facts } = item;
  const isFolder = type === 'folder';
  const row = {
    id,
    title: name,
    preview: facts.mimeType,
    timestamp: facts.lastModified,
    hasChildren: isFolder,
    isCategory: isFolder,
  };
  if (isFolder) return { ...row, subtitle: 'Folder', icon: 'IconFolder' };
  return {
    ...row,
    subtitle: joinPresent([formatOneDriveFileSize(facts.size), localDate(facts.lastModified)], ' • '),
    icon: 'IconFile',
    mentionData: { sourceId: id, fileId: id, fileName: name, ...facts },
  };
}

/** Never fails, whether the adapter returns an error status or throws for it. */
async function listItems(
  adapter: MentionHttpAdapter,
  path: string,
  fallbackError: string,
  params?: MentionHttpOptions['params'],
): Promise<OneDriveResult> {
  try {
    const { status, data } = await adapter.get(path, { params, validateStatus: () => true });
    if (status >= 400) return { ok: false, errorMessage: getHttpPayloadErrorMessage(data, fallbackError) };
    const items = sortOneDriveItems(normalizeOneDriveItems(asRecord(data)?.items));
    return { ok: true, items: items.map(mapOneDriveItemToMentionBrowserItem) };
  } catch (error) {
    return { ok: false, errorMessage: getHttpErrorMessage(error, fallbackError) };
  }
}

export function fetchOneDriveFolderItems(adapter: MentionHttpAdapter, folderId: string): Promise<OneDriveResult> {
  const query = folderId === 'root' ? '' : `?folderId=${encodeURIComponent(folderId)}`;
  return listItems(adapter, `/api/onedrive/browse${query}`, 'Failed to load OneDrive files');
}

export function searchOneDriveItems(adapter: MentionHttpAdapter, query: string): Promise<OneDriveResult> {
  return listItems(adapter, '/api/onedrive/search', 'Failed to search OneDrive files', { query });
}
