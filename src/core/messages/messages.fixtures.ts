import type { ChatMessage } from './types';

export const user = (content = 'Why?', fields: Partial<ChatMessage> = {}): ChatMessage => ({
  role: 'user',
  content,
  ...fields,
});

export const answer = (content = 'Because.', fields: Partial<ChatMessage> = {}): ChatMessage => ({
  role: 'assistant',
  content,
  ...fields,
});

export const placeholder = (clientStableKey = 'key') =>
  answer('', { metadata: { isPlaceholder: true, clientStableKey } });

export const streaming = (content: string) => answer(content, { metadata: { isStreamingAssistant: true } });

export const contents = (messages: readonly ChatMessage[]) => messages.map((message) => message.content);
