/** Merges a read from storage with the list on screen, for each state that the conversation's turn can be in. */
import type { SendArgs } from './requestTypes';
import type { RegenerateStreamTarget } from '@/core/dialog/types';
import { mergeServerRefreshWithLocalMessages } from '@/core/messages/merging/mergeServerRefreshWithLocalMessages';
import type { ChatMessage } from '@/core/messages/types';
import { hasInterruptedTrailingAssistant } from './interruptedAnswers';
import { answersTo, findStoredQuestion, isGrowingAnswer, positionOf } from './storedAnswers';
import { ROOT_PARENT_ID } from '@/core/dialog/nodeIds';

type Send = Pick<SendArgs, 'userMessage' | 'operation'>;

/** An earlier turn's answer may still be the client's copy, whose text can differ from the one that is stored by now. */
function withoutCopiesOfStoredAnswers(shown: ChatMessage[], stored: ChatMessage[]): ChatMessage[] {
  return shown.filter((message, index) => {
    const question = shown[index - 1];
    if (message.role !== 'assistant' || message.nodeId || message.metadata?.regenerating || !question) return true;
    const position = positionOf(stored, question);
    return position < 0 || stored[position + 1]?.role !== 'assistant';
  });
}

/**
 * Merges a read while an answer streams. It may be behind the turn (it still has the branch that an edit leaves) or
 * ahead of it (it has the answer that is still streaming); neither may put a second copy beside the live one.
 */
export function mergeReadIntoRunningTurn(
  stored: ChatMessage[],
  shown: ChatMessage[],
  regenerateTarget?: RegenerateStreamTarget,
): ChatMessage[] {
  const local = withoutCopiesOfStoredAnswers(shown, stored);
  if (regenerateTarget) {
    const { nodeId, metadataId } = regenerateTarget;
    if (!nodeId || !stored.some((message) => message.nodeId === nodeId)) return shown;
    return mergeServerRefreshWithLocalMessages(stored, local, {
      suppressServerNodeIds: [nodeId],
      suppressServerMetadataIds: metadataId ? [metadataId] : [],
    });
  }
  const question = shown.at(-1);
  if (question?.role !== 'user') {
    return mergeServerRefreshWithLocalMessages(isGrowingAnswer(stored.at(-1)) ? stored.slice(0, -1) : stored, local);
  }
  const position = positionOf(stored, question);
  return position < 0 ? shown : mergeServerRefreshWithLocalMessages(stored.slice(0, position), local);
}

/**
 * A request can fail after the server took it. An edited first message is stored before its request, and proves
 * less.
 */
export function wasTakenAfterAll(stored: readonly ChatMessage[], { userMessage, operation }: Send): boolean {
  return operation ? answersTo(stored, userMessage).length > 0 : !!findStoredQuestion(stored, userMessage);
}

/** The client stores an edited first message itself, before it asks for the answer. */
export function isRootEdit({ operation }: Send): boolean {
  return operation?.branchingContext.parentNodeId === ROOT_PARENT_ID;
}

/** An edit belongs in the place of the message it replaces, not behind that message's answers. */
export function withUnsentQuestion(stored: ChatMessage[], send: Send): ChatMessage[] {
  const { userMessage, operation } = send;
  if (isRootEdit(send)) return [userMessage];
  const parent = operation ? stored.findIndex(({ nodeId }) => nodeId === operation.branchingContext.targetNodeId) : -1;
  return [...(parent < 0 ? stored : stored.slice(0, parent + 1)), userMessage];
}

export function holdsStoppedTurn(stored: readonly ChatMessage[], question?: ChatMessage): boolean {
  return hasInterruptedTrailingAssistant(stored) && (!question || positionOf(stored, question) >= 0);
}
