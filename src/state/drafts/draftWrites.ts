import { sendJson } from '@/api/client/apiRequest';
import { createSerialQueue } from '@/api/serialQueue';
import { onAccountChange } from '@/api/session/sessionCleanup';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import type { ParkedDraftTransport } from '@/core/drafts/parkDraftCore';
import type { DraftPayload } from '@/core/drafts/types';

/** Orders the new chat's parks, the first of which has no conversation to queue under. */
export const newChatParks = createSerialQueue();

/**
 * What was last parked under a draft's id or the new chat's key. A record read while its write is under way is
 * older.
 */
export const lastParked = new Map<string, DraftPayload>();

/** The keys whose last park failed. Such a draft is parked again although its content hasn't changed. */
export const failedParks = new Set<string>();

onAccountChange(() => {
  lastParked.clear();
  failedParks.clear();
});

/** Call this when a write is requested: one that waits in a queue past a sign-out must not reach the next account. */
export function bindDraftTransport(): ParkedDraftTransport {
  const sessionEnded = sessionSignal();
  const send = async (method: 'POST' | 'PATCH', path: string, body: unknown) => {
    requireSession(sessionEnded);
    return { data: await sendJson(method, path, body) };
  };
  return { post: (path, body) => send('POST', path, body), patch: (path, body) => send('PATCH', path, body) };
}
