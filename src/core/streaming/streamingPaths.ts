export function buildConversationSsePath(conversationId: string, sinceRevision = 0): string {
  const path = `/api/sse/conversation/${encodeURIComponent(conversationId)}`;
  return sinceRevision > 0 ? `${path}?since_revision=${sinceRevision}` : path;
}

export function buildStreamingStatusPath(conversationId: string): string {
  return `/api/streaming-status/${encodeURIComponent(conversationId)}`;
}
