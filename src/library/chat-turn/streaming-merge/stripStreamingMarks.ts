import type { ChatMessage } from '@/core/messages/types';
import { assistantHasPersistedCompletionSignals } from '@/library/messages/answerState';
import {
  getInFlightStreamingAssistantIndex,
  isStreamingAssistantCandidate,
  type TurnStatus,
} from './streamingPositions';

/** `fallbackAttempts` and `toolActivity` tell how the answer was made, and stay. */
const STREAMING_KEYS = [
  'isStreamingAssistant',
  'streamingAssistantSessionId',
  'streamingAssistantTurnRevision',
  'orchestrationPhase',
  'orchestrationLabel',
];

function withoutMarks(message: ChatMessage): ChatMessage {
  if (!isStreamingAssistantCandidate(message)) return message;
  const { metadata = {}, ...rest } = message;
  const kept = Object.entries(metadata).filter(([key, value]) => value !== undefined && !STREAMING_KEYS.includes(key));
  return kept.length > 0 ? { ...rest, metadata: Object.fromEntries(kept) } : rest;
}

export function stripStreamingAssistantMetadataFromMessages(messages: readonly ChatMessage[]): ChatMessage[] {
  return messages.map(withoutMarks);
}

export function stripCompletedStreamingAssistantFlags(
  messages: readonly ChatMessage[],
  status?: TurnStatus,
): ChatMessage[] {
  const inFlightIndex = getInFlightStreamingAssistantIndex(messages, status);
  return messages.map((message, index) => {
    const isInFlight = index === inFlightIndex && !assistantHasPersistedCompletionSignals(message);
    return message.role !== 'assistant' || isInFlight ? message : withoutMarks(message);
  });
}

/** Removes the marks of streaming, on request from all but the answer in progress. */
export function normalizeMessagesForStreamingUi(
  messages: readonly ChatMessage[],
  options: TurnStatus & { preserveInFlightAssistant?: boolean } = {},
): ChatMessage[] {
  return options.preserveInFlightAssistant
    ? stripCompletedStreamingAssistantFlags(messages, options)
    : stripStreamingAssistantMetadataFromMessages(messages);
}
