import { getMessageIdentity } from '@/core/messages/messageIdentity';
import { collectMessagesDeep } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { uniqueBy } from '@/library/values/uniqueBy';
import { buildMessageIdentitySet, getUserMessageContentIdentity } from './messageIdentity';

export function isMessageDuplicate(message: ChatMessage, messages?: readonly ChatMessage[] | null): boolean {
  return buildMessageIdentitySet(messages ?? []).has(getMessageIdentity(message));
}

/** Keeps the first message of each identity. Nested responses are not looked at. */
export function deduplicateMessages(messages: readonly ChatMessage[]): ChatMessage[] {
  return uniqueBy(messages, getMessageIdentity);
}

export function filterDuplicates(candidates: readonly ChatMessage[], existing: readonly ChatMessage[]): ChatMessage[] {
  const known = buildMessageIdentitySet(existing);
  return candidates.filter((candidate) => !known.has(getMessageIdentity(candidate)));
}

export function isLastMessageSame(messages: readonly ChatMessage[], message: ChatMessage): boolean {
  const last = messages.at(-1);
  return last !== undefined && getMessageIdentity(last) === getMessageIdentity(message);
}

function findUserMessagesLike(message: ChatMessage, serverMessages: readonly ChatMessage[]): ChatMessage[] {
  if (message.role !== 'user') return [];
  const identity = getUserMessageContentIdentity(message);
  return collectMessagesDeep(serverMessages).filter(
    (candidate) => candidate.role === 'user' && getUserMessageContentIdentity(candidate) === identity,
  );
}

/** Compares the texts, at any depth and whatever the node ids. */
export function backendHasEquivalentUserMessage(message: ChatMessage, serverMessages: readonly ChatMessage[]): boolean {
  return findUserMessagesLike(message, serverMessages).length > 0;
}

/** True when the server stored this user message under another node id than the client gave it. */
export function isStaleOptimisticUserDuplicate(message: ChatMessage, serverMessages: readonly ChatMessage[]): boolean {
  if (!message.nodeId) return false;
  return findUserMessagesLike(message, serverMessages).some(({ nodeId }) => !!nodeId && nodeId !== message.nodeId);
}
