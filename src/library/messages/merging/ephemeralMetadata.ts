import { messageHasText } from '@/core/messages/messageText';
import type { ChatMessage, MessageMetadata } from '@/core/messages/types';
import { isNonEmptyList } from '@/core/values/narrow';
import { createClientStableKey } from '@/library/messages/streamingPlaceholder';

const LIVE_RUN_FIELDS = [
  'workerModel',
  'workerPreRead',
  'toolActivity',
  'orchestrationPhase',
  'orchestrationLabel',
  'reasoningTrace',
];

/** Carries what only the shown copy of a message has, its key and its follow-up suggestions, onto the server's copy. */
export function mergeEphemeralUiMetadata(target: ChatMessage, source: ChatMessage): ChatMessage {
  const clientStableKey = source.metadata?.clientStableKey || target.metadata?.clientStableKey;
  const { followUpSuggestions, followUpSuggestionStatus } = source.metadata ?? {};
  const carried: MessageMetadata = {};
  if (clientStableKey) carried.clientStableKey = clientStableKey;
  if (isNonEmptyList(followUpSuggestions)) carried.followUpSuggestions = followUpSuggestions;
  if (followUpSuggestionStatus) carried.followUpSuggestionStatus = followUpSuggestionStatus;
  return Object.keys(carried).length === 0 ? target : { ...target, metadata: { ...target.metadata, ...carried } };
}

export function mergeEphemeralFollowUpMetadata(target: ChatMessage, source: ChatMessage): ChatMessage {
  return mergeEphemeralUiMetadata(target, source);
}

/** The server's answer in the place of the shown one, under the same key. */
export function reconcileUiPlaceholderWithPollTail(shownTail: ChatMessage, pollTail: ChatMessage): ChatMessage {
  const shown = shownTail.metadata ?? {};
  const metadata = { ...pollTail.metadata };
  if (messageHasText(shownTail) && shown.isPlaceholder !== true) {
    for (const field of LIVE_RUN_FIELDS) {
      delete metadata[field];
      if (shown[field] !== undefined) metadata[field] = shown[field];
    }
  }
  metadata.clientStableKey = shown.clientStableKey || metadata.clientStableKey || createClientStableKey();
  if (messageHasText(pollTail)) {
    delete metadata.isPlaceholder;
  } else {
    metadata.isPlaceholder = true;
    metadata.isStreamingAssistant = true;
  }
  return mergeEphemeralUiMetadata({ ...pollTail, metadata }, shownTail);
}
