import type { ChatMessage } from '@/core/messages/types';
import { rawMessageText } from './messageFields';

export const MOBILE_CONVERSATION_PDF_DOWNLOAD_ENABLED: boolean = false;

function isFinishedAnswer(message: ChatMessage | undefined): boolean {
  if (message?.role !== 'assistant' || message.durableStreamingStatus === 'streaming') return false;
  return rawMessageText(message).trim() !== '';
}

/** The one row that carries the actions of the whole conversation. */
export function resolveLastCompletedAssistantIndex(messages: readonly ChatMessage[]): number | null {
  for (let index = messages.length - 1; index >= 0; index--) {
    if (isFinishedAnswer(messages[index])) return index;
  }
  return null;
}
