import { finiteNumber, trimmedText } from '@/core/values/narrow';
import type { ChatMessage } from './types';

export function readConversationTemperature(
  conversation?: { temperature?: unknown; selectedTemperature?: unknown } | null,
): number | undefined {
  return finiteNumber(conversation?.temperature) ?? finiteNumber(conversation?.selectedTemperature);
}

/** The version number shown for a user message, counted from 1. */
export function readUserBranchDisplayIndex(message: ChatMessage): number | undefined {
  const index = finiteNumber(message.userBranchInfo?.branchIndex) ?? finiteNumber(message.activeUserBranchIndex);
  if (index !== undefined) return index + 1;
  return message.userBranchMetadata || message.assistantBranchMetadata ? 1 : undefined;
}

export function resolveDisplayableErrorMessage(value: unknown, fallback: string): string {
  const text = trimmedText(value);
  return text === undefined || text === 'undefined' || text === 'null' ? fallback : text;
}
