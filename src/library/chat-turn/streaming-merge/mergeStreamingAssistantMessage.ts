import { messageHasText, messageText } from '@/core/messages/messageText';
import type { ChatMessage, MessageMetadata, MessageModel } from '@/core/messages/types';
import { isNonEmptyList } from '@/core/values/narrow';
import { isStreamingAssistantCandidate } from './streamingPositions';

type StreamingUpdate = {
  messages: ChatMessage[];
  currentText: string;
  model?: MessageModel;
  forceReplaceAssistant?: boolean;
  streamingSessionId?: string;
  assistantTurnRevision?: number;
  fallbackAttempts?: unknown[];
  orchestrationPhase?: string;
  orchestrationLabel?: string;
  toolActivity?: unknown[];
};

const ACTION_BY_REASON = {
  empty_text: 'none',
  after_user: 'append',
  preserve_internal_tool_result: 'append',
  stale_assistant_before_latest_user: 'append',
  after_unmarked_assistant: 'append',
  empty_placeholder: 'replace',
  turn_revision_reset: 'replace',
  incremental_update: 'replace',
  streaming_candidate_update: 'replace',
  orchestration_metadata_only: 'replace',
} as const;

type Reason = keyof typeof ACTION_BY_REASON;

export type StreamingMergeResult = {
  messages: ChatMessage[];
  action: (typeof ACTION_BY_REASON)[Reason];
  reason: Reason;
};

function hasOrchestrationState({ toolActivity, orchestrationPhase: phase }: StreamingUpdate): boolean {
  return isNonEmptyList(toolActivity) || phase === 'executing_tools' || phase === 'synthesizing';
}

function decide(update: StreamingUpdate): Reason {
  const { currentText, forceReplaceAssistant: isForced } = update;
  const last = update.messages.at(-1);
  const hasText = currentText.trim() !== '';
  if (!hasText && !hasOrchestrationState(update)) return 'empty_text';
  if (last?.role !== 'assistant') return 'after_user';
  if (!hasText) return 'orchestration_metadata_only';
  if (last.metadata?.isInternalToolResult && !isForced) return 'preserve_internal_tool_result';
  if (!messageHasText(last)) return 'empty_placeholder';

  const isStreaming = isStreamingAssistantCandidate(last);
  if (isForced) return isStreaming ? 'turn_revision_reset' : 'stale_assistant_before_latest_user';
  if (!isStreaming) return 'after_unmarked_assistant';
  const shownText = messageText(last);
  const hasGrown = currentText.length > shownText.length && currentText.startsWith(shownText);
  return hasGrown ? 'incremental_update' : 'streaming_candidate_update';
}

/** A key that is left out keeps the value that the message had. */
function streamingMarks(update: StreamingUpdate): MessageMetadata {
  const { streamingSessionId, assistantTurnRevision, fallbackAttempts, toolActivity } = update;
  const { orchestrationPhase, orchestrationLabel } = update;
  return {
    isStreamingAssistant: true,
    ...(streamingSessionId && { streamingAssistantSessionId: streamingSessionId }),
    ...(typeof assistantTurnRevision === 'number' && { streamingAssistantTurnRevision: assistantTurnRevision }),
    ...(isNonEmptyList(fallbackAttempts) && { fallbackAttempts }),
    ...(orchestrationPhase && orchestrationPhase !== 'idle' && { orchestrationPhase }),
    ...(orchestrationLabel && { orchestrationLabel }),
    ...(isNonEmptyList(toolActivity) && { toolActivity }),
  };
}

/** Puts the text streamed so far into the last answer, or appends it as a new one; `reason` says why. */
export function mergeStreamingAssistantMessage(update: StreamingUpdate): StreamingMergeResult {
  const { messages, currentText, model } = update;
  const reason = decide(update);
  const action = ACTION_BY_REASON[reason];
  if (action === 'none') return { messages, action, reason };

  const replaced = action === 'replace' ? messages.at(-1) : undefined;
  const answer: ChatMessage = {
    ...replaced,
    role: 'assistant',
    content: currentText.trim() ? currentText : (replaced?.content ?? ''),
    model: reason === 'orchestration_metadata_only' ? replaced?.model : model,
    metadata: { ...replaced?.metadata, ...streamingMarks(update) },
  };
  return { messages: [...(replaced ? messages.slice(0, -1) : messages), answer], action, reason };
}
