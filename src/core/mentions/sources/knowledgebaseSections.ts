import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { isOrganizationKnowledgebaseEntry } from '@/core/knowledgebase/permissions';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { groupRow } from './groupRow';
import { listRootEntries } from './knowledgebaseEntries';
import { buildWspFolderItem, type WorkSupportWikiData } from './workSupportWiki';

export const KB_MENTION_MY_NOTES_SECTION_ID = 'kb-section:my-notes';
export const KB_MENTION_MY_ORG_SECTION_ID = 'kb-section:my-organization';
export const KB_MENTION_SHARED_SECTION_ID = 'kb-section:shared';

const SECTIONS = [
  { id: KB_MENTION_MY_NOTES_SECTION_ID, title: 'My Notes', icon: 'IconNotes' },
  { id: KB_MENTION_MY_ORG_SECTION_ID, title: 'My Organization', icon: 'IconBuilding' },
  { id: KB_MENTION_SHARED_SECTION_ID, title: 'Shared with me', icon: 'IconUsers' },
];

type Entries = readonly KnowledgebaseEntry[];
type ListEntries = (entries: Entries) => KnowledgebaseEntry[];

export function isKbSectionId(id: string): boolean {
  return SECTIONS.some((section) => section.id === id);
}

export function listOrganizationEntries(entries: Entries): KnowledgebaseEntry[] {
  return listRootEntries(entries, isOrganizationKnowledgebaseEntry);
}

export function listRootEntriesForKbSection(
  sectionId: string,
  entries: Entries,
  listOrganization: ListEntries,
): KnowledgebaseEntry[] {
  if (sectionId === KB_MENTION_MY_ORG_SECTION_ID) return listOrganization(entries);
  const wantsShared = sectionId === KB_MENTION_SHARED_SECTION_ID;
  return listRootEntries(
    entries,
    (entry) => !isOrganizationKnowledgebaseEntry(entry) && Boolean(entry.isShared) === wantsShared,
  );
}

/** The wiki, when there is one, then the sections that hold notes. */
export function buildKnowledgebaseRootItems(
  entries: Entries,
  sources: WorkSupportWikiData['sources'],
  trees: WorkSupportWikiData['trees'],
  listOrganization: ListEntries,
): MentionBrowserItem[] {
  const sections = SECTIONS.flatMap((section) => {
    const childCount = listRootEntriesForKbSection(section.id, entries, listOrganization).length;
    return childCount > 0 ? [groupRow({ ...section, subtitle: `${childCount} notes`, childCount })] : [];
  });
  return sources.length > 0 ? [buildWspFolderItem(sources, trees), ...sections] : sections;
}
