import type { MentionBrowserItem } from '@/core/mentions/types';

type Group = Pick<MentionBrowserItem, 'id' | 'title' | 'subtitle' | 'icon' | 'childCount' | 'badge'>;

/** A row that opens a level and never becomes a mention. */
export function groupRow(group: Group): MentionBrowserItem {
  return { ...group, hasChildren: true, isCategory: true };
}
