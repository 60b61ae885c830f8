import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { isOrganizationKnowledgebaseEntry } from '@/core/knowledgebase/permissions';
import type { KnowledgebaseMentionData } from '@/core/mentions/mentionData';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { compareDisplayNames } from '@/core/values/compareDisplayNames';
import { joinPresent } from './rowTexts';

type Entries = readonly KnowledgebaseEntry[];

const childCountsByList = new WeakMap<Entries, Map<string | undefined, number>>();

/** Counts once for each list, since every row of a level asks. */
function countChildren(entries: Entries, entryId: string): number {
  let counts = childCountsByList.get(entries);
  if (!counts) {
    counts = new Map();
    for (const { parentEntryId } of entries) counts.set(parentEntryId, (counts.get(parentEntryId) ?? 0) + 1);
    childCountsByList.set(entries, counts);
  }
  return counts.get(entryId) ?? 0;
}

/** The entries without a parent that pass `test`, by title. */
export function listRootEntries(entries: Entries, test: (entry: KnowledgebaseEntry) => boolean): KnowledgebaseEntry[] {
  return entries
    .filter((entry) => !entry.parentEntryId && test(entry))
    .sort((a, b) => compareDisplayNames(a.title, b.title));
}

export function basicKbMentionData(entry: KnowledgebaseEntry, childCount: number): KnowledgebaseMentionData {
  const { entryId, title = '', category, summary, parentEntryId } = entry;
  const hasChildren = childCount > 0;
  return { sourceId: entryId, entryId, entryTitle: title, category, summary, parentEntryId, hasChildren, childCount };
}

function fullData(entry: KnowledgebaseEntry, childCount: number): KnowledgebaseMentionData {
  const { libraryScope, entryType, isShared, sharePermission } = entry;
  return { ...basicKbMentionData(entry, childCount), libraryScope, entryType, isShared, sharePermission };
}

function scopeLabel(entry: KnowledgebaseEntry): string {
  if (isOrganizationKnowledgebaseEntry(entry)) return 'My Organization';
  return entry.isShared ? 'Shared with me' : 'My Notes';
}

export function buildKnowledgebaseMentionItem(entry: KnowledgebaseEntry, entries: Entries): MentionBrowserItem {
  const childCount = countChildren(entries, entry.entryId);
  return {
    id: entry.entryId,
    title: entry.title ?? '',
    subtitle: joinPresent([scopeLabel(entry), entry.summary], ' · '),
    preview: entry.contentMarkdown?.slice(0, 100),
    icon: childCount > 0 || entry.entryType === 'folder' ? 'IconFolder' : 'IconFile',
    hasChildren: childCount > 0,
    childCount,
    timestamp: entry.updatedAt,
    mentionData: fullData(entry, childCount),
  };
}

export function buildKbChildEntryItems(entries: Entries, parentEntryId: string): MentionBrowserItem[] {
  return entries
    .filter((entry) => entry.parentEntryId === parentEntryId)
    .sort((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0) || compareDisplayNames(a.title, b.title))
    .map((entry) => buildKnowledgebaseMentionItem(entry, entries));
}

/** An entry with children opens a level, so this first row of the level is the way to pick it. */
export function buildKbParentSelectItem(entry: KnowledgebaseEntry, childCount: number): MentionBrowserItem {
  return {
    id: `select-${entry.entryId}`,
    title: `Select: ${entry.title ?? ''}`,
    subtitle: 'Include this entry and all sub-entries',
    icon: 'IconFileCheck',
    hasChildren: false,
    badge: `${childCount} sub-entries`,
    mentionData: { ...fullData(entry, childCount), hasChildren: true },
  };
}
