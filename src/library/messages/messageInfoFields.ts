import { assignMessageInfoFields } from '@/core/messages/messageInfoFields';
import { responsesOf } from '@/core/messages/messageTree';
import type { ChatMessage, MessageInfoFields } from '@/core/messages/types';
import { trimmedText, type UnknownRecord } from '@/core/values/narrow';

const INFO_FIELDS: readonly (keyof MessageInfoFields)[] = [
  'completion_tokens',
  'streamingDuration',
  'processing_metrics',
  'privacyData',
  'model',
  'plugins',
  'fileContents',
  'file',
  'agentExecution',
  'attachedEmailIds',
  'orvaneMetadata',
];

export function applyMessageInfoFieldsFromRecord(message: ChatMessage, source: UnknownRecord): ChatMessage {
  return assignMessageInfoFields({ ...message }, source);
}

function isMissing(value: unknown): boolean {
  if (value === undefined || value === null) return true;
  return typeof value === 'object' && Object.keys(value).length === 0;
}

function withMissingFields(message: ChatMessage, source: ChatMessage): ChatMessage {
  const taken = INFO_FIELDS.filter((field) => isMissing(message[field]) && !isMissing(source[field]));
  return { ...message, ...Object.fromEntries(taken.map((field) => [field, source[field]])) };
}

/** Fills the information that a message and its responses lack from another copy of the same message. */
export function overlayMessageInfoFieldsWhenMissing(message: ChatMessage, source?: ChatMessage | null): ChatMessage {
  if (!source) return message;
  const result = withMissingFields(message, source);
  const waiting = [{ copy: result, source }];
  for (let pair = waiting.pop(); pair; pair = waiting.pop()) {
    const responses = responsesOf(pair.copy);
    if (responses.length === 0) continue;
    const sourceResponses = responsesOf(pair.source);
    pair.copy.responses = responses.map((response, index) => {
      const match = response.nodeId
        ? sourceResponses.find((candidate) => candidate.nodeId === response.nodeId)
        : sourceResponses[index];
      if (!match) return response;
      const copy = withMissingFields(response, match);
      waiting.push({ copy, source: match });
      return copy;
    });
  }
  return result;
}

export function resolveDisplayableErrorMessage(value: unknown, fallback: string): string {
  const text = trimmedText(value);
  return text === undefined || text === 'undefined' || text === 'null' ? fallback : text;
}
