export const SIDEBAR_BATCH_SIZE = 12;

export function buildSidebarVisibleCount(current: number, batch = SIDEBAR_BATCH_SIZE): number {
  return current + batch;
}

export function sliceSidebarConversations<Row>(conversations: readonly Row[], count: number): Row[] {
  return conversations.slice(0, Math.max(0, count));
}

export function hasMoreSidebarConversations(total: number, visible: number): boolean {
  return visible < total;
}

/** A list too short to scroll can't ask for more by reaching its end. A height of 0 isn't measured yet. */
export function shouldAutoLoadSidebarBatch(contentHeight: number, listHeight: number, hasMore: boolean): boolean {
  return hasMore && contentHeight > 0 && contentHeight <= listHeight;
}
