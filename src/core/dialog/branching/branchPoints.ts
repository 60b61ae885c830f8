import { messageText } from '@/core/messages/messageText';
import { responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';

export function isRealUserBranchPoint(message: ChatMessage): boolean {
  return responsesWithRole(message, 'user').length > 1;
}

export function isRealAssistantBranchPoint(message: ChatMessage): boolean {
  return message.role === 'user' && responsesWithRole(message, 'assistant').length > 1;
}

export function isSameAnswer(first: ChatMessage, second: ChatMessage): boolean {
  if (first.role !== 'assistant' || second.role !== 'assistant') return false;
  if (first.nodeId && first.nodeId === second.nodeId) return true;
  return !!first.metadata?.id && first.metadata.id === second.metadata?.id;
}

export function assistantAlreadyNestedUnderUser(user: ChatMessage, answer: ChatMessage): boolean {
  return responsesWithRole(user, 'assistant').some((nested) => {
    if (isSameAnswer(nested, answer)) return true;
    // An answer that the client appended has no node id yet, so it is matched by its text.
    return (!nested.nodeId || !answer.nodeId) && messageText(nested) === messageText(answer);
  });
}
