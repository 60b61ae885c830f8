/*
 * One sync of a conversation: a status read if the chat is open or awaits an answer, then a read of storage. In that
 * order, the answer of a turn that is over has had time to be stored.
 */
import { isNotFound } from '@/api/client/ApiError';
import { fetchConversation, fetchRawDialog } from '@/api/storage/conversations';
import { fetchStreamingStatus } from '@/api/streaming/chatEndpoints';
import { applyStoredMessages } from '@/chat/answer/applyStoredMessages';
import { completedAtMs } from '@/chat/answer/reconcileCompletedTurn';
import { noteMissing, noteNeverArrived, noteStored, noteTaken } from '@/chat/outbox/outbox';
import { entryOf, isOpen, updateEntry } from '@/chat/state/chatEntries';
import { cacheConversation, cachedConversation } from '@/chat/state/conversationCache';
import { shouldSkipAutoResumeAfterCompletion } from '@/core/chat-turn/completionChecks';
import { isHidden } from '@/core/chat-turn/outboxMessage';
import { COMPLETION_CHECK_MS } from '@/core/chat-turn/saveRetryPolicy';
import { endedAnswersTo } from '@/core/chat-turn/storedAnswers';
import type { Conversation } from '@/core/conversations/types';
import { findNodeInDialog } from '@/core/dialog/dialogTree';
import { hasInternalToolTag, readExecutedInternalTools } from '@/core/media/inline/mediaToolCalls';
import type { ChatMessage } from '@/core/messages/types';
import { isLiveStatus, streamingStatusText } from '@/core/streaming/streamingStatus';
import type { StreamingStatus } from '@/core/streaming/types';
import { awaitMissingEnd, holdsTextOf, resumeTurn } from './followStatus';

/** A sync is good when its reads succeeded and showed no running turn. */
type SyncResult = { isGood: boolean; readError?: unknown; statusError?: unknown };

const isOverdue = ({ sinceMs }: { sinceMs: number }) => performance.now() - sinceMs >= COMPLETION_CHECK_MS;

export function isTurnOrSwitchRunning(conversationId: string): boolean {
  const { isPending, branchSwitch } = entryOf(conversationId) ?? {};
  return Boolean(isPending || branchSwitch?.isWriting);
}

/**
 * The portal no longer has the conversation, so nothing that the chat waits for will come. Once the chat is left, its
 * unsent messages and what was typed go to the new chat.
 */
function noteConversationGone(conversationId: string): void {
  noteNeverArrived(conversationId);
  const { awaited, failure } = entryOf(conversationId) ?? {};
  updateEntry(conversationId, {
    isUnlisted: true,
    awaited: undefined,
    needsSync: false,
    failure: failure ?? awaited?.failure,
  });
}

/** A set-aside message may be stored in a branch that the chat has left, which only the whole document shows. */
async function noteTakenOffPath(conversationId: string, signal: AbortSignal): Promise<void> {
  const hidden = entryOf(conversationId)?.outbox.filter(isHidden) ?? [];
  if (hidden.length === 0) return;
  const { dialog } = await fetchRawDialog(conversationId);
  for (const { args } of signal.aborted ? [] : hidden) {
    if (!findNodeInDialog(dialog, args.userMessage.nodeId ?? '')) continue;
    noteTaken(args);
  }
}

/** Whether the server has finished the awaited answer, which storage still lacks. The app may have missed its end. */
function hasAnswerTo(question: ChatMessage, stored: ChatMessage[], status: StreamingStatus | null): boolean {
  const text = streamingStatusText(status);
  const isCompleted = status?.status === 'completed' && text !== '';
  if (!isCompleted || (status.triggeringUserNodeId ?? question.nodeId) !== question.nodeId) return false;
  // The status may still be that of an earlier version, as after a request that never arrived. If the app has replaced
  // the media calls in that version, its text isn't found.
  const mayBeEdited =
    hasInternalToolTag(text) &&
    endedAnswersTo(stored, question).some(({ metadata }) => readExecutedInternalTools(metadata).length > 0);
  return !mayBeEdited && !holdsTextOf(stored, question, status);
}

/** For a while the server may still call a turn live that has ended. */
export function hasJustCompleted(conversationId: string): boolean {
  const recentlyCompletedAtMs = completedAtMs().get(conversationId);
  return shouldSkipAutoResumeAfterCompletion({ conversationId, recentlyCompletedAtMs });
}

/** Returns whether the status showed no running turn. */
function applyStatus(conversationId: string, status: StreamingStatus | null): boolean {
  const stored = cachedConversation(conversationId)?.messages ?? [];
  if (status && isLiveStatus(status.status)) {
    // This may still be the turn that has just completed. The next sync tells.
    if (hasJustCompleted(conversationId)) updateEntry(conversationId, { needsSync: true });
    else if (isOpen(conversationId)) resumeTurn(conversationId, stored, status);
    return false;
  }

  awaitMissingEnd(conversationId, stored, status);
  const { awaited, failure } = entryOf(conversationId) ?? {};
  const missing = awaited && isOverdue(awaited) ? awaited.failure : undefined;
  updateEntry(conversationId, {
    needsSync: false,
    failure: failure ?? missing,
    awaited: awaited && { ...awaited, isAnswered: awaited.isAnswered || hasAnswerTo(awaited.question, stored, status) },
  });
  return true;
}

function holdsQuestionOf(conversationId: string, { triggeringUserNodeId: questionId }: StreamingStatus): boolean {
  const { messages = [] } = cachedConversation(conversationId) ?? {};
  return questionId !== undefined && messages.some(({ nodeId }) => nodeId === questionId);
}

/**
 * A chat that `wasJustRead` is read again only if it may lack the question of a running turn. The read delays the
 * answer, and an answer that is finished by then would pass for an earlier version.
 */
export async function syncOnce(
  conversationId: string,
  signal: AbortSignal,
  { wasJustRead = false } = {},
): Promise<SyncResult> {
  const before = entryOf(conversationId);
  const wasAtRest = !isTurnOrSwitchRunning(conversationId);
  const needsStatus = isOpen(conversationId) || before?.awaited !== undefined;
  let status: StreamingStatus | null | undefined;
  let statusError: unknown;
  try {
    if (wasAtRest && needsStatus) status = await fetchStreamingStatus(conversationId, signal);
  } catch (error) {
    statusError = error;
  }
  const isOutdated = () => signal.aborted || !entryOf(conversationId);
  const isAtRest = () =>
    wasAtRest && !isTurnOrSwitchRunning(conversationId) && entryOf(conversationId)?.turn === before?.turn;
  if (isOutdated()) return { isGood: false };
  // Only the open chat shows an answer as it grows. For any other, storage brings it once it is whole.
  if (isLiveStatus(status?.status) && !isOpen(conversationId)) return { isGood: false };

  const mayLackQuestion =
    status === undefined || (isLiveStatus(status?.status) && !holdsQuestionOf(conversationId, status));
  if (!wasJustRead || mayLackQuestion) {
    const cached = cachedConversation(conversationId);
    let stored: Conversation;
    try {
      await noteTakenOffPath(conversationId, signal);
      stored = await fetchConversation(conversationId);
    } catch (readError) {
      if (isNotFound(readError) && !isOutdated()) noteConversationGone(conversationId);
      return { isGood: false, readError };
    }
    if (isOutdated()) return { isGood: false };

    // A record that was cached during the read is newer than the read.
    if (isAtRest() && cachedConversation(conversationId) === cached) {
      applyStoredMessages(conversationId, cacheConversation(conversationId, stored).messages);
    } else {
      noteStored(conversationId, stored.messages);
    }
    noteMissing(conversationId);
  }

  if (!isAtRest() || !needsStatus) return { isGood: true };
  if (status === undefined) return { isGood: false, statusError };
  return { isGood: applyStatus(conversationId, status) };
}
