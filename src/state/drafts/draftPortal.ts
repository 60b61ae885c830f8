import { isNotFound } from '@/api/client/ApiError';
import { sendJson } from '@/api/client/apiRequest';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { readConversationAfresh } from '@/api/sharedQueries';
import { fetchConversationIndex } from '@/api/storage/conversationIndex';
import type { ParkedDraftTransport } from '@/core/drafts/parkDraftCore';

/**
 * The requests that parking makes. Past the end of their session they fail, so that neither they nor what follows from
 * an answer can reach the next account.
 */
export function bindDraftPortal() {
  const sessionEnded = sessionSignal();

  async function request<Answer>(send: () => Promise<Answer>): Promise<Answer> {
    requireSession(sessionEnded);
    const answer = await send();
    requireSession(sessionEnded);
    return answer;
  }

  const transport: ParkedDraftTransport = {
    post: (path, body) => request(async () => ({ data: await sendJson('POST', path, body) })),
    patch: (path, body) => request(() => sendJson('PATCH', path, body)),
  };

  return {
    transport,
    /** Returns undefined for a conversation that is gone. */
    read: (id: string) =>
      request(() =>
        readConversationAfresh(id).catch((error: unknown) => {
          if (!isNotFound(error)) throw error;
          return undefined;
        }),
      ),
    readIndex: () => request(() => fetchConversationIndex({ forceRefresh: true })),
  };
}

export type DraftPortal = ReturnType<typeof bindDraftPortal>;
