import { useMemo } from 'react';
import type { Piece } from '@/core/assistant-text/pieces';
import type { ChatMessage } from '@/core/messages/types';
import { buildAssistantActivityModel } from '@/core/tool-activity/buildAssistantActivityModel';
import type { AssistantActivityModel } from '@/core/tool-activity/types';

type Answer = { message: ChatMessage; pieces: readonly Piece[]; isStreaming: boolean };

export function useAssistantActivity({ message, pieces, isStreaming }: Answer): AssistantActivityModel {
  const persistedToolActivity = message.metadata?.toolActivity;
  const reasoningTrace = message.metadata?.reasoningTrace;
  return useMemo(
    () => buildAssistantActivityModel({ pieces, isStreaming, persistedToolActivity, reasoningTrace }),
    [pieces, isStreaming, persistedToolActivity, reasoningTrace],
  );
}
