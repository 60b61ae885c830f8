/** What a good read of the streaming status means for a chat in which no turn is followed. */
import { retryOfStoredQuestion } from '@/chat/answer/awaitedEnd';
import { makeStreamCallbacks } from '@/chat/answer/makeStreamCallbacks';
import { openTurn } from '@/chat/answer/turnLifetime';
import { findUnreadQuestion } from '@/chat/media/askedQuestions';
import { noteTaken, setUnsentAside } from '@/chat/outbox/outbox';
import { entryOf, lastUnsentOf, updateEntry } from '@/chat/state/chatEntries';
import { modelOfChat } from '@/chat/state/portalData';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { planResume } from '@/core/chat-turn/planResume';
import { regenerationOf } from '@/core/chat-turn/regeneration';
import { messagesMatchForSaveVerification } from '@/core/chat-turn/saveVerification';
import { answerIds, endedAnswersTo, findUnansweredQuestion } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';
import { streamingStatusText } from '@/core/streaming/streamingStatus';
import type { StreamingStatus } from '@/core/streaming/types';
import { translate } from '@/i18n/translate';

/** Follows the answer that the server is still writing. Without its question, the next sync has to bring that first. */
export function resumeTurn(conversationId: string, stored: ChatMessage[], status: StreamingStatus): void {
  // Not every portal names the question. If all that were read have their answers, a newer one may be on its way.
  const likely = findUnansweredQuestion(stored)?.nodeId ?? findUnreadQuestion(conversationId, stored);
  const plan = planResume(stored, status.triggeringUserNodeId ?? likely);
  if (!plan) return updateEntry(conversationId, { needsSync: true });
  const { question, oldAnswer } = plan;
  const unsent = lastUnsentOf(entryOf(conversationId));
  if (unsent && unsent.args.userMessage.nodeId === question.nodeId) noteTaken(unsent.args);
  else setUnsentAside(conversationId);

  const modelId = modelOfChat(conversationId).id;
  const earlierAnswerIds = answerIds(endedAnswersTo(stored, question));
  const regeneration = oldAnswer && regenerationOf(stored, oldAnswer, modelId);
  const turn = openTurn(
    { conversationId, modelId, question, earlierAnswerIds, regeneration, isResumed: true },
    { stored, awaited: undefined, needsSync: false },
  );
  void chatStreaming.resumeStreaming(conversationId, makeStreamCallbacks(turn), streamingStatusText(status));
}

/** Whether storage has the status's text among the question's answers. */
export function holdsTextOf(stored: ChatMessage[], question: ChatMessage, status: StreamingStatus | null): boolean {
  const answer: ChatMessage = { role: 'assistant', content: streamingStatusText(status) };
  return endedAnswersTo(stored, question).some((end) => messagesMatchForSaveVerification(end, answer));
}

/** Returns the question of a regenerate or a retry that has ended, if storage doesn't hold its text yet. */
function findLateVersion(stored: ChatMessage[], status: StreamingStatus | null): ChatMessage | undefined {
  const question = stored.find(
    ({ role, nodeId }) => role === 'user' && nodeId && nodeId === status?.triggeringUserNodeId,
  );
  if (!question || !streamingStatusText(status)) return undefined;
  return holdsTextOf(stored, question, status) ? undefined : question;
}

/** No turn is running. If storage lacks the end of the last one, that end is awaited from now on. */
export function awaitMissingEnd(conversationId: string, stored: ChatMessage[], status: StreamingStatus | null): void {
  const entry = entryOf(conversationId);
  if (!entry || entry.awaited) return;
  const unanswered = findUnansweredQuestion(stored);
  const wasVerified = entry.turn && !entry.failure;
  const question = unanswered ?? (wasVerified ? undefined : findLateVersion(stored, status));
  if (!question || lastUnsentOf(entry)?.args.userMessage.nodeId === question.nodeId) return;

  const earlierAnswerIds = answerIds(endedAnswersTo(stored, question));
  const retry = retryOfStoredQuestion(conversationId, question);
  const failure = unanswered && { error: translate('common.chat.turn.noAnswer'), retry };
  updateEntry(conversationId, {
    awaited: { question, earlierAnswerIds, sinceMs: performance.now(), failure },
  });
}
