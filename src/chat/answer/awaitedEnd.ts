import type { AwaitedEnd, Turn } from '@/chat/state/chatEntries';
import type { Resend } from '@/core/chat-turn/requestTypes';
import { withoutResponses } from '@/core/chat-turn/storedAnswers';
import type { ChatMessage } from '@/core/messages/types';

/** What "Retry send" sends for a question that the server has already. */
export function retryOfStoredQuestion(conversationId: string, question: ChatMessage): Resend {
  return { conversationId, userMessage: withoutResponses(question), nextMessages: [] };
}

/** A regenerate has no retry: its answer's own action repeats it. */
export function retryOf({ conversationId, send, question, regeneration }: Turn): Resend | undefined {
  return send ?? (regeneration ? undefined : retryOfStoredQuestion(conversationId, question));
}

/** Describes the end that storage has yet to show. The chat shows `errorIfMissing` if it doesn't turn up. */
export function awaitedEndOf(turn: Turn, errorIfMissing?: string): AwaitedEnd {
  // Storage may already hold the answer of a resumed regenerate, where it passes for an earlier one. So it is no
  // failure if no other answer turns up.
  const isCertain = !(turn.isResumed && turn.regeneration);
  const failure = errorIfMissing && isCertain ? { error: errorIfMissing, retry: retryOf(turn) } : undefined;
  const { question, earlierAnswerIds, isAnswered } = turn;
  return { question, earlierAnswerIds, isAnswered, sinceMs: performance.now(), failure };
}
