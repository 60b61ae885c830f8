/** How a read of storage meets the list that a conversation shows, for each situation that its turn can be in. */
import type { SendArgs } from './requestTypes';
import type { RegenerateStreamTarget } from '@/core/dialog/types';
import { mergeServerRefreshWithLocalMessages } from '@/core/messages/merging/mergeServerRefreshWithLocalMessages';
import { getMessageIdentity } from '@/core/messages/messageIdentity';
import type { ChatMessage } from '@/core/messages/types';
import { hasInterruptedTrailingAssistant } from './interruptedAnswers';

type Send = Pick<SendArgs, 'userMessage' | 'nextMessages' | 'operation'>;

function positionOf(messages: readonly ChatMessage[], question: ChatMessage): number {
  const identity = getMessageIdentity(question);
  return messages.findLastIndex((message) => getMessageIdentity(message) === identity);
}

function isAnswered(stored: readonly ChatMessage[], question: ChatMessage): boolean {
  const position = positionOf(stored, question);
  return position >= 0 && stored[position + 1]?.role === 'assistant';
}

/**
 * While an answer streams. A read may be behind the turn (it still has the branch that an edit leaves) or ahead of
 * it (it has the answer that the screen is still drawing); neither may put a second copy beside the live one.
 */
export function mergeReadIntoRunningTurn(
  stored: ChatMessage[],
  shown: ChatMessage[],
  regenerateTarget?: RegenerateStreamTarget,
): ChatMessage[] {
  if (regenerateTarget) {
    const { nodeId, metadataId } = regenerateTarget;
    if (!nodeId || !stored.some((message) => message.nodeId === nodeId)) return shown;
    return mergeServerRefreshWithLocalMessages(stored, shown, {
      suppressServerNodeIds: [nodeId],
      suppressServerMetadataIds: metadataId ? [metadataId] : [],
    });
  }
  const question = shown.at(-1);
  if (question?.role !== 'user') return mergeServerRefreshWithLocalMessages(stored, shown);
  const position = positionOf(stored, question);
  return position < 0 ? shown : mergeServerRefreshWithLocalMessages(stored.slice(0, position), shown);
}

/** A request can fail after the server took it. An edited first message is stored before its request, and proves less. */
export function wasTakenAfterAll(stored: readonly ChatMessage[], { userMessage, operation }: Send): boolean {
  return operation ? isAnswered(stored, userMessage) : positionOf(stored, userMessage) >= 0;
}

/** An edit belongs in the place of the message it replaces, not behind that message's answers. */
export function withUnsentQuestion(stored: ChatMessage[], send: Send): ChatMessage[] {
  return send.operation ? send.nextMessages : [...stored, send.userMessage];
}

export function holdsStoppedTurn(stored: readonly ChatMessage[], question?: ChatMessage): boolean {
  return hasInterruptedTrailingAssistant(stored) && (!question || positionOf(stored, question) >= 0);
}

/** After a stop. Until storage answers the question, it stays at the end with what was read of its answer. */
export function listAfterStop(stored: ChatMessage[], shown: ChatMessage[], send?: Send): ChatMessage[] {
  if (!send || isAnswered(stored, send.userMessage)) return stored;
  const storedPosition = positionOf(stored, send.userMessage);
  const shownPosition = positionOf(shown, send.userMessage);
  if (shownPosition < 0) return stored;
  if (storedPosition < 0 && send.operation) return shown;
  return [...(storedPosition < 0 ? stored : stored.slice(0, storedPosition)), ...shown.slice(shownPosition)];
}
