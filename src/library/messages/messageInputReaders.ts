import { estimateTokensFromText } from '@/core/input-size/tokenEstimates';
import { readMessageMetadataRecord } from '@/core/messages/messageInfoReaders';
import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, asText, finiteNumber, recordsIn, trimmedText } from '@/core/values/narrow';

export function readMessageModelId(message: ChatMessage): string | undefined {
  return trimmedText(message.model?.id) ?? trimmedText(readMessageMetadataRecord(message).modelId);
}

/** Reads the metadata alone, where `readMessageModelId` prefers the message's own `model`. */
export function getMessageModelId(message: ChatMessage): string | undefined {
  return asText(message.metadata?.modelId);
}

const tokenCountOf = (value: unknown) => finiteNumber(asRecord(value)?.token_count) ?? 0;

export function estimateUserMessageInputTokens(message: ChatMessage): number {
  return [
    estimateTokensFromText(asText(message.content) || asText(message.originalContent)),
    ...asList(message.files).map(tokenCountOf),
    ...recordsIn(message.fileContents).map(
      ({ metadata, text }) => tokenCountOf(metadata) || estimateTokensFromText(asText(text)),
    ),
    tokenCountOf(message.file),
  ].reduce((sum, count) => sum + count);
}
