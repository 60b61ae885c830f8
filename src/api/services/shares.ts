import { deletedOrGone } from '@/api/client/ApiError';
import { apiRequest, sendJson } from '@/api/client/apiRequest';
import { pickRecords } from '@/api/client/responseBody';
import type { ShareLinkRequest } from '@/core/conversations/shareLinks';
import type { UnknownRecord } from '@/core/values/narrow';

/** Returns the created share record. */
export function createShareLink(request: ShareLinkRequest): Promise<unknown> {
  return sendJson('POST', '/api/share', request);
}

export async function fetchShareRecords(): Promise<UnknownRecord[]> {
  return pickRecords(await apiRequest('/api/storage?type=share'), ['shares', 'items', 'data'], 'the shared links');
}

export function revokeShare(shareId: string): Promise<void> {
  return deletedOrGone(apiRequest(`/api/share/${encodeURIComponent(shareId)}`, { method: 'DELETE' }));
}
