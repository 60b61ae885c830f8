import { sessionSignal } from '@/api/session/sessionSignal';
import { cachedConversation, markConversationStale } from '@/chat/state/conversationCache';
import { readPieces } from '@/core/assistant-text/pieces';
import { extractMediaToolCalls } from '@/core/media/inline/mediaToolCalls';
import { wait } from '@/platform/wait';
import { countMediaWork } from './countMediaWork';

const PAUSES_MS = [2000, 4000, 8000, 16_000, 30_000];

/**
 * Another device, or another tab, has asked for this answer and makes its media calls. The chat is read again until
 * storage holds their results, and says meanwhile that they are on their way.
 */
export async function awaitMediaResults(conversationId: string): Promise<void> {
  const sessionEnded = sessionSignal();
  const hasOpenCall = () =>
    extractMediaToolCalls(readPieces(cachedConversation(conversationId)?.messages.at(-1)?.content ?? '')).length > 0;
  if (!hasOpenCall()) return;

  countMediaWork(conversationId, 1);
  for (const pauseMs of PAUSES_MS) {
    await wait(pauseMs, sessionEnded);
    if (sessionEnded.aborted) return;
    if (!hasOpenCall()) break;
    markConversationStale(conversationId);
  }
  countMediaWork(conversationId, -1);
}
