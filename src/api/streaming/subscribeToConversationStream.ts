import { applyStreamEvent } from '@/core/streaming/applyStreamEvent';
import { buildConversationSsePath } from '@/core/streaming/streamingPaths';
import type { StreamingStatus, StreamState } from '@/core/streaming/types';
import { openSseConnection, type SseConnectionOptions } from './openSseConnection';

export type ConversationStreamOptions = Pick<SseConnectionOptions, 'signal' | 'onError' | 'onAuthError' | 'onBytes'> & {
  sinceRevision?: number;
  onStreamRevision?: (revision: number) => void;
  onStreamState?: (state: StreamState) => void;
};

/** Follows one connection with fresh state: the server opens each with a snapshot of the whole text so far. */
export function subscribeToConversationStream(
  conversationId: string,
  { sinceRevision, onStreamRevision, onStreamState, ...connection }: ConversationStreamOptions,
): Promise<void> {
  let state: StreamState | null = null;
  return openSseConnection({
    ...connection,
    path: buildConversationSsePath(conversationId, sinceRevision),
    onEvent({ type, rawData }) {
      const result = applyStreamEvent(state, type, rawData);
      if (result.streamRevision > (state?.streamRevision ?? 0)) onStreamRevision?.(result.streamRevision);
      if (result.skipStateUpdate || !result.state) return;
      state = result.state;
      onStreamState?.(state);
    },
  });
}

type ChatStreamOptions = Pick<SseConnectionOptions, 'signal' | 'onError'> & {
  onState: (status: StreamingStatus) => void;
};

/**
 * The stream in the shape of the status endpoint, for a caller that wants one shape for both.
 * @public
 */
export function subscribeToChatStream(conversationId: string, { onState, ...options }: ChatStreamOptions) {
  return subscribeToConversationStream(conversationId, {
    ...options,
    onStreamState: ({ status, currentText, streamingSessionId, error, groundingPhase, ...state }) =>
      onState({
        conversationId: state.conversationId ?? conversationId,
        status,
        currentText,
        currentAssistantMessage: currentText,
        streamingSessionId,
        error,
        groundingPhase,
      }),
  });
}
