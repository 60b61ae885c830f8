import { asText, recordsIn } from '@/core/values/narrow';
import type { ChatMessage } from './types';

/** The flattened messages of a stored conversation. One that lacks its text or its role keeps its place in the chat. */
export function readStoredMessages(stored: unknown): ChatMessage[] {
  return recordsIn(stored).map((message) => {
    const [role, content] = [asText(message.role) ?? 'assistant', asText(message.content) ?? ''];
    const isWhole = role === message.role && content === message.content;
    return (isWhole ? message : { ...message, role, content }) as ChatMessage;
  });
}
