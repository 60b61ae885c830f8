import type { ChatMessage } from '@/core/messages/types';

export function isInterruptedAnswer(message: ChatMessage | undefined): boolean {
  if (message?.role !== 'assistant') return false;
  return message.metadata?.interrupted_by_user === true || message.durableStreamingStatus === 'interrupted';
}

export function hasInterruptedTrailingAssistant(messages: readonly ChatMessage[]): boolean {
  return isInterruptedAnswer(messages.at(-1));
}

/** Changes nothing when the text is blank or there is no answer at `index`. */
export function patchAssistantWithPartial(messages: ChatMessage[], index: number, partialText: string): ChatMessage[] {
  const text = partialText.trim();
  const answer = messages[index];
  if (!text || answer?.role !== 'assistant') return messages;
  const interrupted: ChatMessage = {
    ...answer,
    content: text,
    partialText: text,
    durableStreamingStatus: 'interrupted',
    metadata: { ...answer.metadata, interrupted_by_user: true },
  };
  return messages.map((message, position) => (position === index ? interrupted : message));
}

export function patchTrailingAssistantWithPartial(messages: ChatMessage[], partialText: string): ChatMessage[] {
  return patchAssistantWithPartial(messages, messages.length - 1, partialText);
}

/** The text that was being read at the stop, as an answer of its own. It can't be regenerated. */
export function appendStoppedAnswer(messages: ChatMessage[], partialText: string, modelId?: string): ChatMessage[] {
  if (!partialText.trim()) return messages;
  const answer: ChatMessage = { role: 'assistant', content: '', metadata: { id: 'stopped-snapshot', modelId } };
  return patchTrailingAssistantWithPartial([...messages, answer], partialText);
}
