import type { ChatMessage } from './types';

/** The server's flattened messages may come without a text. */
export function messageText(message: Pick<ChatMessage, 'content'>): string {
  return typeof message.content === 'string' ? message.content : '';
}

export function messageHasText(message: Pick<ChatMessage, 'content'>): boolean {
  return messageText(message).trim() !== '';
}

export function isAnswerWithText(message: ChatMessage | undefined): boolean {
  return message?.role === 'assistant' && messageHasText(message);
}
