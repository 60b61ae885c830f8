import { DAY_MS } from '@/core/time/units';

export type RecencyBucketKey = 'today' | 'yesterday' | 'prev7' | 'prev30' | 'older';

export type RecencyGroup<Item> = { key: RecencyBucketKey; items: Item[] };

export const CATEGORY_DEFAULT_VISIBLE = 3;
export const RECENCY_BUCKET_ORDER_DESC: readonly RecencyBucketKey[] = [
  'today',
  'yesterday',
  'prev7',
  'prev30',
  'older',
];
export const RECENCY_BUCKET_ORDER_ASC: readonly RecencyBucketKey[] = [...RECENCY_BUCKET_ORDER_DESC].reverse();

export function startOfLocalDay(date: Date | number): Date {
  const start = new Date(date);
  start.setHours(0, 0, 0, 0);
  return start;
}

/** Calendar days back from today. Rounding makes the 23 or 25 hours of a clock change one day. */
export function dayDiffFromToday(date: Date | number, now: Date | number = Date.now()): number {
  return Math.round((startOfLocalDay(now).getTime() - startOfLocalDay(date).getTime()) / DAY_MS);
}

export function getRecencyBucketKey(time: number, now: Date | number = Date.now()): RecencyBucketKey {
  if (!Number.isFinite(time) || time <= 0) return 'older';
  const days = dayDiffFromToday(time, now);
  if (days <= 0) return 'today';
  if (days === 1) return 'yesterday';
  if (days <= 7) return 'prev7';
  return days <= 30 ? 'prev30' : 'older';
}

export function groupItemsByRecency<Item>(
  items: readonly Item[],
  readTime: (item: Item) => number,
  { now = Date.now(), ascending = false }: { now?: Date | number; ascending?: boolean } = {},
): RecencyGroup<Item>[] {
  const buckets: Record<RecencyBucketKey, Item[]> = { today: [], yesterday: [], prev7: [], prev30: [], older: [] };
  for (const item of items) buckets[getRecencyBucketKey(readTime(item), now)].push(item);
  return (ascending ? RECENCY_BUCKET_ORDER_ASC : RECENCY_BUCKET_ORDER_DESC)
    .map((key) => ({ key, items: buckets[key] }))
    .filter((group) => group.items.length > 0);
}

/** The first `limit` items of all groups together, still in their groups. */
export function paginateRecencyGroups<Item>(
  groups: readonly RecencyGroup<Item>[],
  limit: number,
): RecencyGroup<Item>[] {
  const page: RecencyGroup<Item>[] = [];
  let remaining = limit;
  for (const group of groups) {
    if (remaining <= 0) break;
    const items = group.items.slice(0, remaining);
    if (items.length > 0) page.push({ key: group.key, items });
    remaining -= items.length;
  }
  return page;
}

export function hasHiddenRecencyItems(count: number, limit: number, showAll: boolean): boolean {
  return !showAll && count > limit;
}

export function sliceRecencyGroupItems<Item>(items: Item[], limit: number, showAll: boolean): Item[] {
  return hasHiddenRecencyItems(items.length, limit, showAll) ? items.slice(0, limit) : items;
}
