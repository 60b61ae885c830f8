import { sessionSignal } from '@/api/session/sessionSignal';
import { fetchStreamingStatus } from '@/api/streaming/chatEndpoints';
import { completedAtMs } from '@/chat/answer/reconcileCompletedTurn';
import { isOpen, lookRequests, updateEntry } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { shouldSkipAutoResumeAfterCompletion } from '@/core/chat-turn/completionChecks';
import { isLiveStatus } from '@/core/streaming/streamingStatus';
import { awaitMissingEnd, resumeTurn } from './followStatus';
import { hasUnresolved } from './lookAgain';
import { isTurnOrSwitchRunning } from './lookOnce';

let latestCheck = 0;

/** A chat with something unresolved reads its status as part of each look. */
function needsStatus(conversationId: string): boolean {
  if (!isOpen(conversationId) || isTurnOrSwitchRunning(conversationId) || hasUnresolved(conversationId)) return false;
  const recentlyCompletedAtMs = completedAtMs().get(conversationId);
  return !shouldSkipAutoResumeAfterCompletion({ conversationId, recentlyCompletedAtMs });
}

/** Picks up an answer that the server is still writing. */
export async function resumeOnOpen(conversationId: string): Promise<void> {
  const check = ++latestCheck;
  const sessionEnded = sessionSignal();
  if (!cachedConversation(conversationId) || !needsStatus(conversationId)) return;

  const status = await fetchStreamingStatus(conversationId, sessionEnded).catch(() => undefined);
  if (check !== latestCheck || sessionEnded.aborted || !needsStatus(conversationId)) return;

  const stored = cachedConversation(conversationId)?.messages ?? [];
  const trigger = status?.triggeringUserNodeId;
  const isLive = isLiveStatus(status?.status);
  // A look repeats a failed status read, and fetches the question of a turn that the cached record lacks.
  if (status === undefined || (isLive && trigger && !stored.some(({ nodeId }) => nodeId === trigger))) {
    updateEntry(conversationId, { needsLook: true });
  } else if (status && isLive) {
    resumeTurn(conversationId, stored, status);
  } else {
    awaitMissingEnd(conversationId, stored, status);
  }
  lookRequests.emit(conversationId);
}
