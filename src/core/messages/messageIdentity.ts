import { stripMentionContextBlock } from './mentionContext';
import { messageText } from './messageText';
import type { ChatMessage } from './types';

const IDENTITY_PREFIX_LENGTH = 200;

export function contentPrefix(message: Pick<ChatMessage, 'content'>): string {
  return stripMentionContextBlock(messageText(message)).slice(0, IDENTITY_PREFIX_LENGTH);
}

/** An answer is identified by the start of its text, since it has no node id until the server has stored it. */
export function getMessageIdentity(message: ChatMessage): string {
  if (message.role === 'user' && message.nodeId) return `user:node:${message.nodeId}`;
  return `${message.role}:${contentPrefix(message)}`;
}
