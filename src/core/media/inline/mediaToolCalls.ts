import { findRequests } from '@/core/assistant-text/mediaRequests';
import type { Piece } from '@/core/assistant-text/pieces';
import { asRecord, textsIn, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';

export const SELECTABLE_MEDIA_TOOL_IDS: readonly string[] = ['generate_image', 'generate_music', 'generate_video'];
export const MEDIA_TOOL_NAMES: readonly string[] = [...SELECTABLE_MEDIA_TOOL_IDS, 'generate_3d'];

export type MediaToolCall = {
  toolName: string;
  /** The object as the model wrote it. */
  payload: UnknownRecord;
  startIndex: number;
};

export const hasInternalToolTag = (content: string) => content.includes('<internal_tool>');

export function extractMediaToolCalls(answer: readonly Piece[]): MediaToolCall[] {
  return findRequests(answer).flatMap(({ start, body }) => {
    const payload = asRecord(parseJson(body.trim()));
    const name = trimmedText(payload?.tool) ?? trimmedText(payload?.name) ?? trimmedText(payload?.tool_name);
    const toolName = name?.toLowerCase() ?? '';
    return payload && MEDIA_TOOL_NAMES.includes(toolName) ? { toolName, payload, startIndex: start } : [];
  });
}

/** Stored with the answer, so that no client carries the call out again. */
export function executedToolKey(conversationId: string, messageIdentifier: string, call: MediaToolCall): string {
  return `${conversationId}:${messageIdentifier}:${call.startIndex}:media:${call.toolName}`;
}

export function readExecutedInternalTools(metadata: unknown): string[] {
  return textsIn(asRecord(metadata)?.executedInternalTools);
}
