/** The server stores each turn itself, a little after its stream ends. These checks read until it has. */
import { shouldAdoptStorageAfterCompletion } from '@/core/chat-turn/completionChecks';
import { COMPLETE_RECONCILE_MAX_ATTEMPTS, computeSaveVerificationDelayMs } from '@/core/chat-turn/saveRetryPolicy';
import { holdsStoppedTurn } from '@/core/chat-turn/shownList';
import type { Conversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { logWarning } from '@/platform/log';
import { wait } from '@/platform/wait';

/** A send waits for these reads, so slow or hanging ones are not repeated beyond this. */
const TIME_LIMIT_MS = 20_000;

type Reader = (conversationId: string) => Promise<Conversation>;

export async function pollConversationUntilSaveVerified(
  conversationId: string,
  expected: readonly ChatMessage[],
  read: Reader,
  { signal, earlierAnswerIds }: { signal?: AbortSignal; earlierAnswerIds?: readonly string[] } = {},
): Promise<Conversation | null> {
  const deadline = performance.now() + TIME_LIMIT_MS;
  for (let attempt = 0; attempt < COMPLETE_RECONCILE_MAX_ATTEMPTS && performance.now() < deadline; attempt++) {
    if (attempt > 0) await wait(computeSaveVerificationDelayMs(attempt - 1), signal);
    if (signal?.aborted) break;
    const stored = await read(conversationId).catch(() => null);
    if (shouldAdoptStorageAfterCompletion(stored, expected, earlierAnswerIds)) return stored;
  }
  return null;
}

type ReloadOptions = { question?: ChatMessage; signal?: AbortSignal; maxRetries?: number; retryDelayMs?: number };

/** Returns the last read as it is, even when it shows no interruption. */
export async function reloadUntilInterrupted(
  read: Reader,
  conversationId: string,
  { question, signal, maxRetries = 5, retryDelayMs = 400 }: ReloadOptions = {},
): Promise<Conversation | null> {
  const deadline = performance.now() + TIME_LIMIT_MS;
  for (let attempt = 1; attempt <= maxRetries && performance.now() < deadline && !signal?.aborted; attempt++) {
    const isLast = attempt === maxRetries;
    try {
      const stored = await read(conversationId);
      if (isLast || holdsStoppedTurn(stored.messages, question)) return stored;
    } catch (error) {
      if (isLast) {
        logWarning('reloadUntilInterrupted', `failed to reload cancelled conversation ${conversationId}`, error);
        break;
      }
    }
    await wait(retryDelayMs, signal);
  }
  return null;
}
