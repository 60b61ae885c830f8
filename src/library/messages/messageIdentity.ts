import { contentPrefix, getMessageIdentity } from '@/core/messages/messageIdentity';
import { collectMessagesDeep } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';

export function getMessageNodeId(message: ChatMessage): string | undefined {
  return message.nodeId || undefined;
}

export function getUserMessageContentIdentity(message: Pick<ChatMessage, 'content'>): string {
  return `user:content:${contentPrefix(message)}`;
}

export function getChatMessageRenderKey(message: ChatMessage, index: number): string {
  return message.metadata?.clientStableKey || message.nodeId || `msg-${index}-${message.role}`;
}

/** The identity keys of all messages, nested responses included. */
export function buildMessageIdentitySet(messages: readonly ChatMessage[]): Set<string> {
  return new Set(collectMessagesDeep(messages).map(getMessageIdentity));
}
