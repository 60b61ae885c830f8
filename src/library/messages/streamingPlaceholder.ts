import { isAnswerWithText, messageHasText } from '@/core/messages/messageText';
import { randomSuffix } from '@/core/messages/randomSuffix';
import type { ChatMessage } from '@/core/messages/types';

export function createClientStableKey(): string {
  // Phones and pages served over plain HTTP have no `randomUUID`.
  return globalThis.crypto?.randomUUID?.() ?? `client-${Date.now()}-${randomSuffix()}`;
}

export function createAssistantStreamingPlaceholderMessage(): ChatMessage {
  return {
    role: 'assistant',
    content: '',
    metadata: { isPlaceholder: true, clientStableKey: createClientStableKey() },
  };
}

export function flagAsPlaceholder(message: ChatMessage): ChatMessage {
  const clientStableKey = message.metadata?.clientStableKey || createClientStableKey();
  return {
    ...message,
    metadata: { ...message.metadata, isPlaceholder: true, isStreamingAssistant: true, clientStableKey },
  };
}

/** A flagged placeholder that has received no text yet. */
export function isWaitingPlaceholder(message: ChatMessage | undefined): boolean {
  return message?.role === 'assistant' && message.metadata?.isPlaceholder === true && !messageHasText(message);
}

export function hasTrailingAssistantStreamingPlaceholder(messages: readonly ChatMessage[]): boolean {
  return isWaitingPlaceholder(messages.at(-1));
}

export function hasAssistantStreamingPlaceholder(messages: readonly ChatMessage[]): boolean {
  return messages.some(isWaitingPlaceholder);
}

/** Removes one placeholder at most. */
export function stripTrailingAssistantStreamingPlaceholders(messages: ChatMessage[]): ChatMessage[] {
  return hasTrailingAssistantStreamingPlaceholder(messages) ? messages.slice(0, -1) : messages;
}

/** Gives a running turn a place for its answer. A pending user message stays last. */
export function ensureTrailingAssistantPlaceholder(
  messages: ChatMessage[],
  options: { streamingActive?: boolean } = {},
): ChatMessage[] {
  if (options.streamingActive !== true) return messages;
  const last = messages.at(-1);
  const endsWithPendingUser = last?.role === 'user' && last.pending === true;
  const cut = messages.length - (endsWithPendingUser ? 1 : 0);
  const previous = messages[cut - 1];
  if (!previous || isWaitingPlaceholder(previous)) return messages;

  if (previous.role === 'user' || (endsWithPendingUser && isAnswerWithText(previous))) {
    return [...messages.slice(0, cut), createAssistantStreamingPlaceholderMessage(), ...messages.slice(cut)];
  }
  if (previous.role === 'assistant' && !messageHasText(previous)) {
    return [...messages.slice(0, cut - 1), flagAsPlaceholder(previous), ...messages.slice(cut)];
  }
  return messages;
}
