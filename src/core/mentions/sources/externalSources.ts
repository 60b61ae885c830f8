import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asText, isRecord } from '@/core/values/narrow';
import { idText, recordsAt } from './answerLists';
import {
  externalEntryData,
  externalEntryRow,
  readExternalEntry,
  subPagesOf,
  type ExternalSource,
  type ExternalSourceEntry,
} from './externalTrees';
import { groupRow } from './groupRow';

export const EXTERNAL_SOURCE_ROW_PREFIX = 'source:';

const PREVIEW_LENGTH = 120;

const EXTERNAL_SOURCE_ICONS = new Map([
  ['work_support_wiki', 'IconBook'],
  ['notion', 'IconBrandNotion'],
  ['github_wiki', 'IconBrandGithub'],
  ['rss_feed', 'IconRss'],
]);

export function buildExternalSourceRootItems(sources: readonly ExternalSource[]): MentionBrowserItem[] {
  return sources.map(({ id, name = '', type, status, itemCount = 0 }) =>
    groupRow({
      id: EXTERNAL_SOURCE_ROW_PREFIX + id,
      title: name,
      subtitle: `${itemCount} items`,
      icon: EXTERNAL_SOURCE_ICONS.get(type),
      childCount: itemCount,
      badge: status === 'indexing' ? 'Indexing' : undefined,
    }),
  );
}

export function buildExternalSourceEntryItems(
  entries: readonly ExternalSourceEntry[],
  sourceId: string,
  sourceType: string,
): MentionBrowserItem[] {
  const subtitle = sourceType.toUpperCase().replace('_', ' ');
  return entries.map((entry) => ({
    ...externalEntryRow(entry, sourceId, sourceType),
    subtitle,
    preview: entry.content?.slice(0, PREVIEW_LENGTH),
  }));
}

export function buildExternalSourceParentSelectItem(
  entry: ExternalSourceEntry,
  sourceId: string,
  sourceType: string,
): MentionBrowserItem {
  return {
    id: `select:${entry.id}`,
    title: `Select: ${entry.title}`,
    subtitle: 'Include this entry and all sub-entries',
    icon: 'IconFileCheck',
    hasChildren: false,
    badge: `${subPagesOf(entry).length} sub-entries`,
    mentionData: externalEntryData(entry, sourceId, sourceType),
  };
}

export async function searchExternalSourceItems(
  adapter: MentionHttpAdapter,
  query: string,
  sourcesById: ReadonlyMap<string, ExternalSource>,
  sourceIds?: readonly string[],
): Promise<MentionBrowserItem[]> {
  const params = { q: query, sourceIds: sourceIds?.join(',') };
  const { data } = await adapter.get('/api/external-sources/search', { params });
  return recordsAt(data, 'results').flatMap(({ entry: hit, snippet }) => {
    if (!isRecord(hit)) return [];
    const entry = readExternalEntry(hit);
    const sourceId = idText(hit.sourceId);
    const sourceType = asText(hit.sourceType) ?? '';
    return {
      id: entry.id,
      title: entry.title,
      subtitle: sourcesById.get(sourceId)?.name || sourceType,
      preview: asText(snippet) || entry.content?.slice(0, PREVIEW_LENGTH),
      icon: EXTERNAL_SOURCE_ICONS.get(sourceType),
      hasChildren: false,
      mentionData: externalEntryData(entry, sourceId, sourceType),
    };
  });
}
