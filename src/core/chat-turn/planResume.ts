import type { ChatMessage } from '@/core/messages/types';
import { isGrowingAnswer } from './storedAnswers';

type ResumePlan = {
  question: ChatMessage;
  /** Set when the running turn is a regenerate: the answer in whose place it grows. */
  oldAnswer?: ChatMessage;
};

/** Where the answer that the server is still writing belongs. Returns nothing if the list lacks its question. */
export function planResume(stored: ChatMessage[], triggeringUserNodeId: string | undefined): ResumePlan | undefined {
  const position = stored.findLastIndex(
    ({ role, nodeId }) => role === 'user' && (!triggeringUserNodeId || nodeId === triggeringUserNodeId),
  );
  const [question, next] = [stored[position], stored[position + 1]];
  if (!question) return undefined;
  return next?.role === 'assistant' && !isGrowingAnswer(next) ? { question, oldAnswer: next } : { question };
}
