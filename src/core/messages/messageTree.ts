import { isRecord } from '@/core/values/narrow';
import type { ChatMessage, MessageRole } from './types';

export function responsesOf(message: ChatMessage): ChatMessage[] {
  return Array.isArray(message.responses) ? message.responses.filter(isRecord) : [];
}

export function responsesWithRole(message: ChatMessage, role: MessageRole): ChatMessage[] {
  return responsesOf(message).filter((response) => response.role === role);
}

/**
 * Every message of the list and of its nested responses, in pre-order. A record that several messages share comes
 * once: a flattened chat holds each subtree at every level above it.
 */
export function collectMessagesDeep(messages: readonly ChatMessage[]): ChatMessage[] {
  const visited = new Set<ChatMessage>();
  const waiting = [...messages].reverse();
  for (let message = waiting.pop(); message; message = waiting.pop()) {
    if (visited.has(message)) continue;
    visited.add(message);
    waiting.push(...responsesOf(message).reverse());
  }
  return [...visited];
}
