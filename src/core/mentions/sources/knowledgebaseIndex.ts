import { readKnowledgebaseEntries, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import type { MentionHttpAdapter } from '@/core/mentions/types';
import { asList, asRecord } from '@/core/values/narrow';

const PAGE_SIZE = 500;
const MAX_ENTRIES = 10_000;

type PageRequest = {
  limit: number;
  offset: number;
  includeShared: boolean;
  includeOrganization: boolean;
  lightweight: boolean;
};
type Page = { entries: KnowledgebaseEntry[]; pagination?: { hasMore?: unknown } };

export async function fetchKnowledgebaseEntriesPage(adapter: MentionHttpAdapter, params: PageRequest): Promise<Page> {
  const answer = asRecord((await adapter.get('/api/knowledgebase/entries', { params })).data);
  return {
    entries: readKnowledgebaseEntries(asList(answer?.entries ?? answer?.data)),
    pagination: asRecord(answer?.pagination),
  };
}

/** Reads every note in its lightweight form, which lacks fields that the knowledge base screens need. */
export async function fetchKnowledgebaseMentionIndex(
  fetchPage: (page: PageRequest) => Promise<Page>,
): Promise<KnowledgebaseEntry[]> {
  const flags = { includeShared: true, includeOrganization: true, lightweight: true };
  const pages: KnowledgebaseEntry[][] = [];
  for (let offset = 0; offset < MAX_ENTRIES; offset += PAGE_SIZE) {
    const { entries, pagination } = await fetchPage({ limit: PAGE_SIZE, offset, ...flags });
    pages.push(entries);
    if (pagination?.hasMore !== true) break;
  }
  return pages.flat();
}
