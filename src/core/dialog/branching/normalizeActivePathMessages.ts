import { responsesOf, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { assistantAlreadyNestedUnderUser, isRealAssistantBranchPoint, isRealUserBranchPoint } from './branchPoints';

/** Drops the `responses` that hold no alternatives. An answer that stood only there moves into the list. */
export function stripLinearSingleBranchResponses(messages: readonly ChatMessage[]): ChatMessage[] {
  return messages.flatMap((message, index) => {
    if (responsesOf(message).length === 0 || isRealAssistantBranchPoint(message) || isRealUserBranchPoint(message)) {
      return [message];
    }
    const { responses: _responses, ...stripped } = message;
    const nestedAnswer = responsesWithRole(message, 'assistant').find((response) => response.content);
    if (!nestedAnswer) return [stripped];

    const next = messages[index + 1];
    const isListedAlready =
      next?.role === 'assistant' &&
      (assistantAlreadyNestedUnderUser(message, next) || next.content === nestedAnswer.content);
    return isListedAlready ? [stripped] : [stripped, nestedAnswer];
  });
}

export function removeFlatAssistantDuplicateOfNestedParent(messages: ChatMessage[]): ChatMessage[] {
  if (messages.length < 2) return messages;
  const kept: ChatMessage[] = [];
  for (const message of messages) {
    const previous = kept.at(-1);
    const isDuplicate =
      message.role === 'assistant' &&
      previous?.role === 'user' &&
      !isRealAssistantBranchPoint(previous) &&
      assistantAlreadyNestedUnderUser(previous, message);
    if (!isDuplicate) kept.push(message);
  }
  return kept;
}

/** The list as the chat shows it: only messages with real alternatives keep their `responses`. */
export function normalizeActivePathMessages(messages: readonly ChatMessage[]): ChatMessage[] {
  return removeFlatAssistantDuplicateOfNestedParent(stripLinearSingleBranchResponses(messages));
}
