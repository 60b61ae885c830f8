import { useMemo, useState } from 'react';
import type { ChatMessage } from '@/core/messages/types';
import { createActivityReader } from '@/core/tool-activity/createActivityReader';
import type { AssistantActivityModel } from '@/core/tool-activity/types';

type Answer = {
  message: ChatMessage;
  /** The raw text, with its reasoning and tool blocks. */
  content: string;
  isStreaming: boolean;
};

export function useAssistantActivity({ message, content, isStreaming }: Answer): AssistantActivityModel {
  const [read] = useState(createActivityReader);
  const persistedToolActivity = message.metadata?.toolActivity;
  const reasoningTrace = message.metadata?.reasoningTrace;
  return useMemo(
    () => read({ content, isStreaming, persistedToolActivity, reasoningTrace }),
    [read, content, isStreaming, persistedToolActivity, reasoningTrace],
  );
}
