import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import {
  countExternalEntries,
  externalEntryData,
  externalEntryRow,
  fetchExternalSources,
  fetchExternalSourceTree,
  subPagesOf,
  WORK_SUPPORT_WIKI_TYPE,
  type ExternalSource,
  type ExternalSourceEntry,
} from './externalTrees';
import { groupRow } from './groupRow';

export const KB_MENTION_WSP_FOLDER_ID = 'external-work-support-wiki';
export const KB_MENTION_WSP_SOURCE_PREFIX = 'wsp-source:';

const WIKI_NAME = 'Work Support Wiki';

type Sources = readonly ExternalSource[];
type Trees = ReadonlyMap<string, ExternalSourceEntry[]>;

/** The wiki sources, which the knowledge base namespace lists beside the notes, and their pages by source id. */
export type WorkSupportWikiData = { sources: Sources; trees: Trees };

export async function fetchWorkSupportWikiData(adapter: MentionHttpAdapter): Promise<WorkSupportWikiData> {
  const sources = (await fetchExternalSources(adapter)).filter(({ type }) => type === WORK_SUPPORT_WIKI_TYPE);
  const trees = sources.map(async ({ id }) => [id, await fetchExternalSourceTree(adapter, id)] as const);
  return { sources, trees: new Map(await Promise.all(trees)) };
}

function wikiGroupRow(id: string, title: string, childCount: number): MentionBrowserItem {
  return groupRow({ id, title, subtitle: `${childCount} wiki pages`, icon: 'IconBook', childCount });
}

export function buildWspFolderItem(sources: Sources, trees: Trees): MentionBrowserItem {
  const total = sources.reduce((sum, { id }) => sum + countExternalEntries(trees.get(id)), 0);
  return wikiGroupRow(KB_MENTION_WSP_FOLDER_ID, WIKI_NAME, total);
}

export function buildWspSourceListItems(sources: Sources, trees: Trees): MentionBrowserItem[] {
  return sources.map(({ id, name }) =>
    wikiGroupRow(KB_MENTION_WSP_SOURCE_PREFIX + id, name || WIKI_NAME, countExternalEntries(trees.get(id))),
  );
}

export function buildWorkSupportWikiItems(
  pages: readonly ExternalSourceEntry[],
  sourceId: string,
): MentionBrowserItem[] {
  return pages.map((page) => {
    const { length } = subPagesOf(page);
    return {
      ...externalEntryRow(page, sourceId, WORK_SUPPORT_WIKI_TYPE),
      subtitle: length > 0 ? `${length} sub-pages` : 'Work Support Wiki page',
      preview: page.content?.slice(0, 100),
    };
  });
}

export function buildWspParentSelectItem(page: ExternalSourceEntry, sourceId: string): MentionBrowserItem {
  return {
    id: `select-wsp-${page.id}`,
    title: `Select: ${page.title}`,
    subtitle: 'Include this wiki page and all sub-pages',
    icon: 'IconFileCheck',
    hasChildren: false,
    badge: `${subPagesOf(page).length} sub-pages`,
    mentionData: externalEntryData(page, sourceId, WORK_SUPPORT_WIKI_TYPE),
  };
}
