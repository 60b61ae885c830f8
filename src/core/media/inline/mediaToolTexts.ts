/** The texts that replace a media call in an answer. These texts are stored with it, and so are not translated. */
import { MEDIA_MARKER_TYPES, PLACEHOLDER_RUN_ID, type MediaMarkerType } from '@/core/message-list/mediaMarkers';
import { LostResponseError } from '@/core/portal/LostResponseError';
import { asRecord, asText, trimmedText } from '@/core/values/narrow';

const TOOL_MEDIA_TYPES = new Map<string, MediaMarkerType>([
  ['generate_music', 'music'],
  ['generate_video', 'video'],
  ['generate_3d', 'model3d'],
]);

export const fallbackMediaTypeForTool = (toolName: string) => TOOL_MEDIA_TYPES.get(toolName.toLowerCase()) ?? 'image';

export const buildMediaMarker = (mediaType: MediaMarkerType, runId: string) => `[MEDIA:${mediaType}:${runId}]`;

export const buildPlaceholderMarker = (toolName: string) =>
  buildMediaMarker(fallbackMediaTypeForTool(toolName), PLACEHOLDER_RUN_ID);

export function buildMediaErrorMessage(toolName: string, failure?: unknown): string {
  const work = `${fallbackMediaTypeForTool(toolName)} generation`;
  // The model reads this too, and a retry would be paid for a second time.
  return failure instanceof LostResponseError
    ? `Media tool error: The server's answer didn't arrive, but the ${work} may have started. Check before you try again.`
    : `Media tool error: Unable to start ${work}. Please retry.`;
}

export const buildToolDisabledMessage = (toolName: string) =>
  `Media tool result: ${toolName} is disabled for this conversation.`;

export const buildTooManyCallsMessage = (maxCalls: number) =>
  `Media tool result: An answer makes ${maxCalls} pictures, tracks or videos at most.`;

export function formatToolExecuteResult(toolName: string, result: unknown): string {
  const runId = trimmedText(asRecord(result)?.runId);
  const namedType = asText(asRecord(result)?.mediaType)?.toLowerCase();
  const mediaType = MEDIA_MARKER_TYPES.find((type) => type === namedType) ?? fallbackMediaTypeForTool(toolName);
  return runId
    ? buildMediaMarker(mediaType, runId)
    : `Media tool error: ${mediaType} generation did not return a run id.`;
}

/** Puts `replacement` in place of the placeholder, else at the end. */
export function applyToolResultToContent(content: string, placeholder: string, replacement: string): string {
  const text = content.trim();
  if (placeholder && placeholder !== replacement && text.includes(placeholder)) {
    // In a replacement string, a "$&" in the server's run id would be a pattern.
    return text.replace(placeholder, () => replacement).trim();
  }
  if (text.includes(replacement)) return text;
  return text ? `${text}\n\n${replacement}` : replacement;
}
