import type { ExternalSourceMentionData } from '@/core/mentions/mentionData';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asText, finiteNumber, type UnknownRecord } from '@/core/values/narrow';
import { idText, recordsAt, recordsOf } from './answerLists';

export const WORK_SUPPORT_WIKI_TYPE = 'work_support_wiki';

export type ExternalSource = { id: string; name?: string; type: string; status?: string; itemCount?: number };

/** One page of an external source. */
export type ExternalSourceEntry = {
  id: string;
  title: string;
  content?: string;
  url?: string;
  updatedAt?: string;
  /** May be absent for a page without any. */
  children?: ExternalSourceEntry[];
};

export const subPagesOf = ({ children }: ExternalSourceEntry): ExternalSourceEntry[] => children ?? [];

export async function fetchExternalSources(adapter: MentionHttpAdapter): Promise<ExternalSource[]> {
  const { data } = await adapter.get('/api/external-sources');
  return recordsOf(data, ['sources', 'data']).map((source) => ({
    id: idText(source.id),
    name: asText(source.name),
    type: asText(source.type) ?? '',
    status: asText(source.status),
    itemCount: finiteNumber(source.itemCount),
  }));
}

export function readExternalEntry(entry: UnknownRecord): ExternalSourceEntry {
  return {
    id: idText(entry.id),
    title: asText(entry.title) ?? '',
    content: asText(entry.content),
    url: asText(entry.url),
    updatedAt: asText(entry.updatedAt),
    children: recordsAt(entry, 'children').map(readExternalEntry),
  };
}

export async function fetchExternalSourceTree(
  adapter: MentionHttpAdapter,
  sourceId: string,
): Promise<ExternalSourceEntry[]> {
  const { data } = await adapter.get(`/api/external-sources/${encodeURIComponent(sourceId)}/tree`);
  return recordsAt(data, 'entries').map(readExternalEntry);
}

/** Counts the pages at every depth. */
export function countExternalEntries(nodes: readonly ExternalSourceEntry[] = []): number {
  return nodes.reduce((sum, node) => sum + 1 + countExternalEntries(node.children), 0);
}

export function findExternalEntryById(
  nodes: readonly ExternalSourceEntry[],
  id: string,
): ExternalSourceEntry | undefined {
  for (const node of nodes) {
    const found = node.id === id ? node : findExternalEntryById(subPagesOf(node), id);
    if (found) return found;
  }
  return undefined;
}

/** @alias */
export const findExternalSourceEntryById = findExternalEntryById;

export function externalEntryData(
  entry: ExternalSourceEntry,
  sourceId: string,
  sourceType: string,
): ExternalSourceMentionData {
  return { sourceId, sourceType, entryId: entry.id, entryTitle: entry.title, url: entry.url };
}

/** What a page's row has in common in the wiki and among the external sources. */
export function externalEntryRow(entry: ExternalSourceEntry, sourceId: string, sourceType: string): MentionBrowserItem {
  const childCount = subPagesOf(entry).length;
  return {
    id: entry.id,
    title: entry.title,
    icon: childCount > 0 ? 'IconFolder' : 'IconFile',
    hasChildren: childCount > 0,
    childCount,
    timestamp: entry.updatedAt,
    mentionData: externalEntryData(entry, sourceId, sourceType),
  };
}
