import { detectIncompleteInternalToolTag, findInternalToolTags } from '@/core/assistant-text/internalToolTags';
import type { SealedText } from '@/core/assistant-text/sealedText';
import { unseal } from '@/core/assistant-text/seals';
import { asRecord, textsIn, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';

export const SELECTABLE_MEDIA_TOOL_IDS: readonly string[] = ['generate_image', 'generate_music', 'generate_video'];
export const MEDIA_TOOL_NAMES: readonly string[] = [...SELECTABLE_MEDIA_TOOL_IDS, 'generate_3d'];

export type MediaToolCall = {
  toolName: string;
  /** The object as the model wrote it. */
  payload: UnknownRecord;
  fullMatch: string;
  startIndex: number;
};

export const hasInternalToolTag = (content: string) => content.includes('<internal_tool>');

export const hasIncompleteInternalToolTag = (content: string) => detectIncompleteInternalToolTag(content).isIncomplete;

export function extractMediaToolCalls(content: SealedText): MediaToolCall[] {
  if (!hasInternalToolTag(content)) return [];
  return findInternalToolTags(content).flatMap(({ start, end, body }) => {
    const payload = asRecord(parseJson(unseal(body).trim()));
    const name = trimmedText(payload?.tool) ?? trimmedText(payload?.name) ?? trimmedText(payload?.tool_name);
    const toolName = name?.toLowerCase() ?? '';
    if (!payload || !MEDIA_TOOL_NAMES.includes(toolName)) return [];
    return { toolName, payload, fullMatch: content.slice(start, end), startIndex: start };
  });
}

/** Stored with the answer, so that no client carries the call out again. */
export function executedToolKey(conversationId: string, messageIdentifier: string, call: MediaToolCall): string {
  return `${conversationId}:${messageIdentifier}:${call.startIndex}:media:${call.toolName}`;
}

export function readExecutedInternalTools(metadata: unknown): string[] {
  return textsIn(asRecord(metadata)?.executedInternalTools);
}
