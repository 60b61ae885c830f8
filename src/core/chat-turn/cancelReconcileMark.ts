/** The conversations whose stopped turn isn't seen in storage yet. Nothing may be sent into them. */
const pendingIds = new Set<string>();

export function markCancelReconcilePending(conversationId?: string | null): void {
  if (conversationId) pendingIds.add(conversationId);
}

export function clearCancelReconcilePending(conversationId?: string | null): void {
  if (conversationId) pendingIds.delete(conversationId);
}

export function isCancelReconcilePending(conversationId?: string | null): boolean {
  return !!conversationId && pendingIds.has(conversationId);
}

/** @public */
export function resetCancelReconcilePendingForTests(): void {
  pendingIds.clear();
}
