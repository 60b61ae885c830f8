import { isAnswerWithText, messageHasText } from '@/core/messages/messageText';
import { responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { isNonEmptyList } from '@/core/values/narrow';

function hasCompletionFigures({ completion_tokens, processing_metrics }: ChatMessage): boolean {
  return (typeof completion_tokens === 'number' && completion_tokens > 0) || isNonEmptyList(processing_metrics);
}

export function hasStreamingFlag({ metadata }: ChatMessage): boolean {
  return metadata?.isPlaceholder === true || metadata?.isStreamingAssistant === true;
}

export function assistantHasPersistedCompletionSignals(message: ChatMessage): boolean {
  return isAnswerWithText(message) && hasCompletionFigures(message);
}

/** An answer without text counts as one that is still to come. */
export function isStreamingAssistantMessage(message: ChatMessage): boolean {
  if (message.role !== 'assistant') return false;
  if (message.metadata?.isPlaceholder === true) return true;
  // The flag outlives the stream when a merge carries it onto the stored answer.
  if (message.metadata?.isStreamingAssistant === true) return !assistantHasPersistedCompletionSignals(message);
  return !messageHasText(message);
}

export function hasCompletedNestedAnswer(userMessage: ChatMessage): boolean {
  return responsesOf(userMessage).some(isAnswerWithText);
}

/** An answer that holds nothing at all, flagged or not. */
export function isEmptyAssistantPlaceholder(message?: ChatMessage | null): boolean {
  if (message?.role !== 'assistant' || messageHasText(message) || hasCompletionFigures(message)) return false;
  const { responses, fileContents, files, generatedImages, generatedFiles, grounding } = message;
  return ![responses, fileContents, files, generatedImages, generatedFiles, grounding].some(isNonEmptyList);
}

export type StrippedMessages = { messages: ChatMessage[]; changed: boolean };

export function stripEmptyAssistantPlaceholders(messages?: readonly ChatMessage[] | null): StrippedMessages {
  const given = messages ?? [];
  const kept = given.filter((message) => !isEmptyAssistantPlaceholder(message));
  return { messages: kept, changed: kept.length !== given.length };
}
