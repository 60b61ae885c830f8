/** Set operations on lists of ids. Each keeps the order in which the ids were first seen. */

export function union(lists: readonly string[][]): string[] {
  return [...new Set(lists.flat())];
}

/** An empty list restricts nothing, so it takes no part. */
export function intersection(lists: readonly string[][]): string[] {
  const [first = [], ...others] = lists.filter((list) => list.length > 0).map((list) => new Set(list));
  return [...first].filter((id) => others.every((other) => other.has(id)));
}

export function without(ids: readonly string[], removed: readonly string[]): string[] {
  const removedIds = new Set(removed);
  return ids.filter((id) => !removedIds.has(id));
}
