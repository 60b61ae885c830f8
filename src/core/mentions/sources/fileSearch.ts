import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asText, finiteNumber } from '@/core/values/narrow';
import { searchable } from '@/core/values/plainQuotes';
import { idText, recordsAt } from './answerLists';
import { buildConnectedSourceRow, EXTERNAL_FILE_REF, readFolder, type ConnectedFileSource } from './connectedFiles';

type ExternalFolderHit = {
  name: string;
  path: string;
  connectorId: string;
  sourceLabel?: string;
  datasourceType?: string;
  fileCount?: number;
};

type FileSearchHit = { id: string; title: string; path?: string; sourceType: string; preview?: string; score?: number };

/** A failure counts as no hits, so that the other half of the search still shows. */
export async function searchExternalFolderHits(
  adapter: MentionHttpAdapter,
  query: string,
  limit = 10,
): Promise<ExternalFolderHit[]> {
  const params = { q: query, limit };
  const answer = await adapter.get('/api/external-files/folder-search', { params }).catch(() => undefined);
  return recordsAt(answer?.data, 'folders').map((hit) => ({
    ...readFolder(hit),
    connectorId: idText(hit.connectorId),
    sourceLabel: asText(hit.sourceLabel),
    datasourceType: asText(hit.datasourceType),
  }));
}

/** A failure counts as no hits. */
export async function searchFileHits(adapter: MentionHttpAdapter, query: string, limit = 25): Promise<FileSearchHit[]> {
  const answer = await adapter
    .post('/api/search/files', { query, limit, includeExternal: true })
    .catch(() => undefined);
  return recordsAt(answer?.data, 'results').map((hit) => ({
    id: idText(hit.id),
    title: asText(hit.title) ?? '',
    path: asText(hit.path),
    sourceType: asText(hit.sourceType) ?? '',
    preview: asText(hit.preview),
    score: finiteNumber(hit.score),
  }));
}

export function buildFolderHitItems(hits: readonly ExternalFolderHit[]): MentionBrowserItem[] {
  return hits
    .filter(({ path, connectorId }) => path && connectorId)
    .map(({ name, path, ...source }) => ({
      id: `folder-hit:${source.connectorId}:${path}`,
      title: name,
      subtitle: `${source.sourceLabel || 'Folder'} · folder`,
      icon: 'IconFolder',
      hasChildren: false,
      badge: source.fileCount?.toString(),
      mentionData: { ...source, sourceId: source.connectorId, folderPath: path, folderName: name },
    }));
}

export function buildFileHitItems(hits: readonly FileSearchHit[]): MentionBrowserItem[] {
  return hits.map(({ id, title, path, sourceType, preview, score }) => ({
    id,
    title,
    subtitle: sourceType === EXTERNAL_FILE_REF ? 'External share' : 'Personal',
    preview,
    icon: sourceType === EXTERNAL_FILE_REF ? 'IconWorld' : 'IconFile',
    hasChildren: false,
    badge: score?.toFixed(2),
    mentionData: { sourceId: id, fileKey: id, fileName: title, path, sourceType, preview },
  }));
}

/** The root rows of "My Data" that match, which needs no request. */
export function buildInstantSourceMatches(
  sources: readonly ConnectedFileSource[],
  groupRows: readonly MentionBrowserItem[],
  query: string,
): MentionBrowserItem[] {
  const matches = (text: string) => searchable(text).includes(searchable(query));
  return [
    ...sources
      .filter(({ label, id }) => matches(`${label} ${id}`))
      .map((source) => buildConnectedSourceRow(source, sources.length > 1)),
    ...groupRows.filter(({ title }) => matches(title)),
  ];
}
