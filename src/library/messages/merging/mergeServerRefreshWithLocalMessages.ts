import { getMessageIdentity } from '@/core/messages/messageIdentity';
import type { ChatMessage } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';

/** The server messages that a refresh holds back while an answer is being regenerated. */
export type ServerRefreshSuppression = {
  suppressServerNodeIds?: readonly string[];
  suppressServerMetadataIds?: readonly string[];
};

/**
 * Folds a re-read of the conversation into the shown list. The server's copy wins for every message that both sides
 * know; what the server doesn't hold yet follows in its local order. During a regeneration the old answer is held
 * back and its placeholder keeps its place.
 */
export function mergeServerRefreshWithLocalMessages(
  serverMessages: readonly ChatMessage[],
  localMessages: readonly ChatMessage[],
  suppression?: ServerRefreshSuppression | null,
): ChatMessage[] {
  const suppressedNodeId = (message: ChatMessage) => {
    const nodeId = trimmedText(message.nodeId);
    return nodeId && suppression?.suppressServerNodeIds?.includes(nodeId) ? nodeId : undefined;
  };
  const hasSuppressedMetadataId = ({ metadata }: ChatMessage) =>
    !!metadata?.id && !!suppression?.suppressServerMetadataIds?.includes(metadata.id);
  const heldBackPosition = (message: ChatMessage) => {
    const isRegenerating = message.role === 'assistant' && message.metadata?.regenerating === true;
    const nodeId = isRegenerating ? suppressedNodeId(message) : undefined;
    return nodeId ? serverMessages.findIndex((serverMessage) => serverMessage.nodeId === nodeId) : -1;
  };

  const merged = serverMessages.filter((message) => !suppressedNodeId(message) && !hasSuppressedMetadataId(message));
  const seen = new Set(merged.map(getMessageIdentity));
  for (const message of localMessages) {
    const identity = getMessageIdentity(message);
    if (seen.has(identity)) continue;
    seen.add(identity);
    const position = heldBackPosition(message);
    if (position < 0) merged.push(message);
    else merged.splice(position, 0, message);
  }
  return merged;
}
