import { useMemo, useState } from 'react';
import { buildMessageRows, type MessageRow, type MessageRowsInput } from '@/core/message-list/buildMessageRows';

function createRowBuilder() {
  let rows: MessageRow[] = [];
  return (input: MessageRowsInput) => {
    rows = buildMessageRows(input, rows);
    return rows;
  };
}

export function useMessageRows(input: MessageRowsInput): MessageRow[] {
  const { messages, isStreaming, streamingMessageIndex } = input;
  const { activeDialogIndex, dialogBranchMetadata } = input.conversationBranchMeta ?? {};
  const [build] = useState(createRowBuilder);
  return useMemo(
    () =>
      build({
        messages,
        isStreaming,
        streamingMessageIndex,
        conversationBranchMeta: { activeDialogIndex, dialogBranchMetadata },
      }),
    [build, messages, isStreaming, streamingMessageIndex, activeDialogIndex, dialogBranchMetadata],
  );
}
