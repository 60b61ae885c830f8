import type { KnowledgebaseEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import {
  basicKbMentionData,
  buildKnowledgebaseMentionItem,
  listRootEntries,
} from '@/core/mentions/sources/knowledgebaseEntries';
import type { MentionBrowserItem } from '@/core/mentions/types';

/** The root entries of one category. The mention sheet groups notes by section instead. */
export function buildKbCategoryItems(entries: readonly KnowledgebaseEntry[], category: string): MentionBrowserItem[] {
  return listRootEntries(entries, (entry) => entry.category === category).map((entry) => {
    const row = buildKnowledgebaseMentionItem(entry, entries);
    return {
      ...row,
      subtitle: entry.summary,
      icon: row.hasChildren ? 'IconFolder' : 'IconFile',
      mentionData: basicKbMentionData(entry, row.childCount ?? 0),
    };
  });
}
