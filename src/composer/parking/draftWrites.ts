import { sendJson } from '@/api/client/apiRequest';
import { inTime } from '@/api/client/inTime';
import { createSerialQueue } from '@/api/serialQueue';
import { onAccountChange } from '@/api/session/sessionCleanup';
import { watchSession } from '@/api/session/tokenStore';
import type { ParkedDraftTransport } from '@/core/drafts/parkDraftCore';
import type { DraftPayload } from '@/core/drafts/types';

/** Keyed by a draft's conversation id, or by the new chat's key. */
export const draftQueue = createSerialQueue();

/** What was last parked under each of those keys. A record read while its write is under way is older. */
export const lastParked = new Map<string, DraftPayload>();
onAccountChange(() => lastParked.clear());

/** Call it when a write is asked for: one that waits in a queue past a sign-out must not reach the next account. */
export function bindDraftTransport(): ParkedDraftTransport {
  const isSameSession = watchSession();
  const send = async (method: 'POST' | 'PATCH', path: string, body: unknown) => {
    if (!isSameSession()) throw new Error('The session has ended');
    return { data: await inTime((signal) => sendJson(method, path, body, { signal })) };
  };
  return { post: (path, body) => send('POST', path, body), patch: (path, body) => send('PATCH', path, body) };
}
