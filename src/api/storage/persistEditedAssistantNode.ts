import { findNodeById } from '@/core/dialog/dialogTree';
import { readExecutedInternalTools } from '@/core/media/inline/mediaToolCalls';
import { asRecord } from '@/core/values/narrow';
import { fetchRawDialogForWrite, putRawDialog } from './conversations';
import { queueDialogWrite } from './conversationWrites';

/** Stores an answer's text with its media markers. It waits for a running turn: never await it inside one. */
export function persistEditedAssistantNode(
  conversationId: string,
  nodeId: string,
  content: string,
  executedToolKeys: readonly string[],
): Promise<void> {
  return queueDialogWrite(conversationId, async () => {
    const stored = await fetchRawDialogForWrite(conversationId);
    const node = findNodeById(stored.dialog, nodeId);
    if (!node) throw new Error('Assistant node not found for in-place media edit');
    const executedInternalTools = [...new Set([...readExecutedInternalTools(node.metadata), ...executedToolKeys])];
    node.text = content;
    node.metadata = { ...asRecord(node.metadata), executedInternalTools };
    await putRawDialog(conversationId, stored);
  });
}
