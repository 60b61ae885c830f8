import {
  asRecord,
  finiteNumber,
  isNonEmptyList,
  recordsIn,
  trimmedText,
  type UnknownRecord,
} from '@/core/values/narrow';
import type { ProcessingMetric } from './processingBreakdown';
import type { ChatMessage } from './types';

type WithTemperature = { temperature?: unknown; selectedTemperature?: unknown; temperatureIsDefault?: boolean };

/** Every field below may be on the message or in its metadata. The message's own wins. */
export function readMessageMetadataRecord(message: ChatMessage): UnknownRecord {
  return { ...asRecord(message.metadata) };
}

export function readMessageModelName(message: ChatMessage): string | undefined {
  const { modelName, model } = readMessageMetadataRecord(message);
  return trimmedText(message.model?.name) ?? trimmedText(modelName) ?? trimmedText(asRecord(model)?.name);
}

function readPositive(message: ChatMessage, field: 'completion_tokens' | 'streamingDuration'): number | undefined {
  return [message[field], readMessageMetadataRecord(message)[field]].map(finiteNumber).find((value = 0) => value > 0);
}

export function readCompletionTokens(message: ChatMessage): number | undefined {
  return readPositive(message, 'completion_tokens');
}

/** In milliseconds. */
export function readStreamingDuration(message: ChatMessage): number | undefined {
  return readPositive(message, 'streamingDuration');
}

export function readProcessingMetrics(message: ChatMessage): ProcessingMetric[] {
  const own = message.processing_metrics;
  return recordsIn(isNonEmptyList(own) ? own : readMessageMetadataRecord(message).processing_metrics);
}

export function readPrivacyData(message: ChatMessage): UnknownRecord | undefined {
  return asRecord(message.privacyData) ?? asRecord(readMessageMetadataRecord(message).privacyData);
}

export function countWords(text: string): number {
  return text.split(/\s+/).filter(Boolean).length;
}

/** Nothing for a conversation that was stored without a temperature: its turns ran at the model's default. */
export function readConversationTemperatureValue(conversation?: WithTemperature | null): number | undefined {
  return conversation?.temperatureIsDefault ? undefined : readConversationTemperature(conversation);
}

export function readConversationTemperature(conversation?: WithTemperature | null): number | undefined {
  return finiteNumber(conversation?.temperature) ?? finiteNumber(conversation?.selectedTemperature);
}

/** The version number shown for a user message, counted from 1. */
export function readUserBranchDisplayIndex(message: ChatMessage): number | undefined {
  const index = finiteNumber(message.userBranchInfo?.branchIndex) ?? finiteNumber(message.activeUserBranchIndex);
  if (index !== undefined) return index + 1;
  return message.userBranchMetadata || message.assistantBranchMetadata ? 1 : undefined;
}
