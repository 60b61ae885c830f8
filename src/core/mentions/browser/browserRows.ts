import { isMoreFilesRow } from '@/core/mentions/sources/connectedFiles';
import type { MentionBrowserItem } from '@/core/mentions/types';
import { searchable } from '@/core/values/plainQuotes';

/** What a tap on the row does. */
export function rowAction(item: MentionBrowserItem): 'open' | 'pick' | 'none' {
  if (isMoreFilesRow(item)) return 'none';
  return item.hasChildren || item.isCategory ? 'open' : 'pick';
}

export function filterItemsByQuery(items: MentionBrowserItem[], query: string): MentionBrowserItem[] {
  const wanted = searchable(query.trim());
  if (!wanted) return items;
  const matches = (text = '') => searchable(text).includes(wanted);
  return items.filter(({ title, subtitle, preview }) => matches(title) || matches(subtitle) || matches(preview));
}

/** The rest of a row id that begins with `prefix`. */
export function idAfter(prefix: string, rowId: string): string | undefined {
  return rowId.startsWith(prefix) ? rowId.slice(prefix.length) : undefined;
}
