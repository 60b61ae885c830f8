import { shownMessagesOf, type AwaitedEnd, type Turn } from '@/chat/state/chatEntries';
import type { Resend } from '@/core/chat-turn/requestTypes';
import { withoutResponses } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';

/** What "Retry send" sends for a question that the server has already. */
export function retryOfStoredQuestion(conversationId: string, question: ChatMessage): Resend {
  return { conversationId, userMessage: withoutResponses(question), nextMessages: [] };
}

/** A regenerate has no retry: its answer's own action repeats it. */
export function retryOf({ conversationId, send, question, regeneration }: Turn): Resend | undefined {
  return send ?? (question && !regeneration ? retryOfStoredQuestion(conversationId, question) : undefined);
}

/** Describes the end that storage has yet to show. The chat shows `errorIfMissing` if it doesn't turn up. */
export function awaitedEndOf(turn: Turn, errorIfMissing?: string): AwaitedEnd | undefined {
  const question = turn.question ?? shownMessagesOf(turn.conversationId).findLast(({ role }) => role === 'user');
  // The "old" answer of a resumed regenerate may be this very turn's, stored a moment before the status was read.
  const isCertain = !(turn.isResumed && turn.regeneration);
  const failure = errorIfMissing && isCertain ? { error: errorIfMissing, retry: retryOf(turn) } : undefined;
  const { earlierAnswerIds, isAnswered } = turn;
  return question && { question, earlierAnswerIds, isAnswered, sinceMs: performance.now(), failure };
}
