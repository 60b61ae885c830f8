import { apiRequest, sendJson } from '@/api/client/apiRequest';
import type { ShareLinkRequest } from '@/core/conversations/shareLinks';

/** Gives the created share record. */
export function createShareLink(request: ShareLinkRequest): Promise<unknown> {
  return sendJson('POST', '/api/share', request);
}

export function fetchShareRecords(): Promise<unknown> {
  return apiRequest('/api/storage?type=share');
}

export async function revokeShare(shareId: string): Promise<void> {
  await apiRequest(`/api/share/${encodeURIComponent(shareId)}`, { method: 'DELETE' });
}
