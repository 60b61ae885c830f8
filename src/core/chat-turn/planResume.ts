import type { ChatMessage } from '@/core/messages/types';
import { isGrowingAnswer } from './storedAnswers';

type ResumePlan = {
  /** Unknown when the status names no question of the list and the list ends with an answer. */
  question?: ChatMessage;
  /** Set when the running turn is a regenerate: the answer in whose place it grows. */
  oldAnswer?: ChatMessage;
};

/** Where the answer that the server is still writing belongs. The live row replaces a stored copy of it. */
export function planResume(stored: ChatMessage[], triggeringUserNodeId: string | undefined): ResumePlan {
  const isTrigger = ({ role, nodeId }: ChatMessage) => role === 'user' && !!nodeId && nodeId === triggeringUserNodeId;
  const named = stored.findIndex(isTrigger);
  const position = named >= 0 ? named : stored.length - (isGrowingAnswer(stored.at(-1)) ? 2 : 1);
  const [question, next] = [stored[position], stored[position + 1]];
  if (question?.role !== 'user') return {};
  if (next?.role === 'assistant' && !isGrowingAnswer(next)) return { question, oldAnswer: next };
  return { question };
}
