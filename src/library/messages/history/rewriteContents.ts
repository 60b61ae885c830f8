import type { ChatMessage } from '@/core/messages/types';

/** A message whose text stays is the same record afterwards, and so is the list when no text changed. */
export function rewriteContents(
  messages: ChatMessage[],
  rewrite: (message: ChatMessage, index: number) => string,
): ChatMessage[] {
  const rewritten = messages.map((message, index) => {
    if (typeof message.content !== 'string') return message;
    const content = rewrite(message, index);
    return content === message.content ? message : { ...message, content };
  });
  return rewritten.some((message, index) => message !== messages[index]) ? rewritten : messages;
}
