import { stripMentionContextBlock } from './mentionContext';
import { messageText } from './messageText';
import { collectMessagesDeep } from './messageTree';
import type { ChatMessage } from './types';

const IDENTITY_PREFIX_LENGTH = 200;

function contentPrefix(message: Pick<ChatMessage, 'content'>): string {
  return stripMentionContextBlock(messageText(message)).slice(0, IDENTITY_PREFIX_LENGTH);
}

/** @public */
export function getMessageNodeId(message: ChatMessage): string | undefined {
  return message.nodeId || undefined;
}

/** An answer is identified by the start of its text, since it has no node id until the server has stored it. */
export function getMessageIdentity(message: ChatMessage): string {
  if (message.role === 'user' && message.nodeId) return `user:node:${message.nodeId}`;
  return `${message.role}:${contentPrefix(message)}`;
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
