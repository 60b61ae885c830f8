import { findEntry, type KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { isExternalSourceMentionData } from '@/core/mentions/mentionDataGuards';
import { findExternalEntryById, subPagesOf } from '@/core/mentions/sources/externalTrees';
import {
  buildKbChildEntryItems,
  buildKbParentSelectItem,
  buildKnowledgebaseMentionItem,
} from '@/core/mentions/sources/knowledgebaseEntries';
import {
  fetchKnowledgebaseEntriesPage,
  fetchKnowledgebaseMentionIndex,
} from '@/core/mentions/sources/knowledgebaseIndex';
import {
  buildKnowledgebaseRootItems,
  isKbSectionId,
  listOrganizationEntries,
  listRootEntriesForKbSection,
} from '@/core/mentions/sources/knowledgebaseSections';
import {
  buildWorkSupportWikiItems,
  buildWspParentSelectItem,
  buildWspSourceListItems,
  fetchWorkSupportWikiData,
  KB_MENTION_WSP_FOLDER_ID,
  KB_MENTION_WSP_SOURCE_PREFIX,
  type WorkSupportWikiData,
} from '@/core/mentions/sources/workSupportWiki';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { idAfter } from './browserRows';
import type { LoadedLevel, NamespaceLevels } from './levelTypes';

const NO_WIKI: WorkSupportWikiData = { sources: [], trees: new Map() };

/** Returns nothing for a row that is not part of the wiki. */
function wikiLevel({ id, mentionData }: MentionBrowserItem, wsp: WorkSupportWikiData): LoadedLevel | undefined {
  if (id === KB_MENTION_WSP_FOLDER_ID) {
    const sourceRows = buildWspSourceListItems(wsp.sources, wsp.trees);
    const only = sourceRows.length === 1 ? sourceRows[0] : undefined;
    // A single source opens directly, since a list of one would only cost a tap.
    return only ? { items: [], ...wikiLevel(only, wsp), id: only.id, title: only.title } : { items: sourceRows };
  }
  const sourceId = idAfter(KB_MENTION_WSP_SOURCE_PREFIX, id);
  if (sourceId !== undefined) return { items: buildWorkSupportWikiItems(wsp.trees.get(sourceId) ?? [], sourceId) };

  if (!mentionData || !isExternalSourceMentionData(mentionData)) return undefined;
  const page = findExternalEntryById(wsp.trees.get(mentionData.sourceId) ?? [], mentionData.entryId);
  if (!page) return { items: [] };
  const subPages = buildWorkSupportWikiItems(subPagesOf(page), mentionData.sourceId);
  return { items: [buildWspParentSelectItem(page, mentionData.sourceId), ...subPages] };
}

function noteRows(rowId: string, entries: readonly KnowledgebaseEntry[]): MentionBrowserItem[] {
  if (isKbSectionId(rowId)) {
    const section = listRootEntriesForKbSection(rowId, entries, listOrganizationEntries);
    return section.map((entry) => buildKnowledgebaseMentionItem(entry, entries));
  }
  const children = buildKbChildEntryItems(entries, rowId);
  const parent = findEntry(entries, rowId);
  return parent ? [buildKbParentSelectItem(parent, children.length), ...children] : children;
}

export const knowledgebaseLevels: NamespaceLevels = {
  async root({ adapter }) {
    const [kbEntries, wsp] = await Promise.all([
      fetchKnowledgebaseMentionIndex((page) => fetchKnowledgebaseEntriesPage(adapter, page)),
      fetchWorkSupportWikiData(adapter).catch(() => NO_WIKI),
    ]);
    const items = buildKnowledgebaseRootItems(kbEntries, wsp.sources, wsp.trees, listOrganizationEntries);
    return { items, cache: { kbEntries, wsp } };
  },
  below: (item, { cache: { kbEntries = [], wsp = NO_WIKI } }) =>
    wikiLevel(item, wsp) ?? { items: noteRows(item.id, kbEntries) },
};
