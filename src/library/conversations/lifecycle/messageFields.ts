import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, asText } from '@/core/values/narrow';

export type GroundingEntry = { information: string; sources: unknown[]; agent: string };

/** Grounding is stored as nothing, one entry or a list of them; this always returns a list of whole entries. */
export function normalizeGrounding(grounding: unknown): GroundingEntry[] {
  const stored: unknown[] = Array.isArray(grounding) ? grounding : [grounding];
  return stored.map(asRecord).map((entry) => ({
    ...entry,
    information: asText(entry?.information) ?? '',
    sources: asList(entry?.sources),
    agent: asText(entry?.agent) || 'system',
  }));
}

export function calculateNestingDepth(message: Pick<ChatMessage, 'userBranchInfo'>): number {
  return message.userBranchInfo?.parentAssistantBranchContext?.depth ?? 0;
}
