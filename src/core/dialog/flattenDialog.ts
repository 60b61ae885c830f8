import type { ChatMessage } from '@/core/messages/types';
import { isRecord } from '@/core/values/narrow';
import { getActivePathFromRawDialog } from './activePath';
import { normalizeBranchMetadata } from './branchMetadata';
import { nodeList } from './dialogTree';
import { nodeToMessage } from './nodeToMessage';
import type { BranchMetadata, DialogNode, RawDialog } from './types';

export type FlattenedDialog = {
  id: string;
  title: string;
  messages: ChatMessage[];
  activeDialogIndex?: number;
  dialogBranchMetadata?: BranchMetadata;
  last_modified_timestamp?: string;
};

/**
 * Every message carries its whole subtree, so flattening each by itself would copy a chat of n messages n times.
 * The function returned here flattens a node once and hands out the same record from then on.
 */
export function createNodeFlattener(): (node: DialogNode) => ChatMessage {
  const flattened = new Map<DialogNode, ChatMessage>();

  function flattenNode(node: DialogNode): ChatMessage {
    const known = flattened.get(node);
    if (known) return known;
    const message = nodeToMessage(node, nodeList(node.response).filter(isRecord).map(flattenNode));
    flattened.set(node, message);
    return message;
  }

  return (root) => {
    const parentsFirst = [root];
    for (const node of parentsFirst) {
      if (flattened.has(node)) continue;
      for (const child of nodeList(node.response)) {
        if (isRecord(child)) parentsFirst.push(child);
      }
    }
    // From the leaves up, each node finds its children done, and the calls never nest deeper than one level.
    parentsFirst.reverse().forEach(flattenNode);
    return flattenNode(root);
  };
}

/** One node with its whole subtree. For several nodes of one tree, share a `createNodeFlattener`. */
export function rawNodeToMessage(node: DialogNode): ChatMessage {
  return createNodeFlattener()(node);
}

export function flattenRawDialogToMessages(raw: RawDialog): ChatMessage[] {
  return getActivePathFromRawDialog(raw.dialog, raw.activeDialogIndex).nodes.map(createNodeFlattener());
}

export function conversationFromRawDialog(raw: RawDialog): FlattenedDialog {
  const { id, title, activeDialogIndex, last_modified_timestamp } = raw;
  const dialogBranchMetadata = normalizeBranchMetadata(raw.dialogBranchMetadata);
  return {
    id: typeof id === 'string' ? id : '',
    title: typeof title === 'string' ? title : 'Conversation',
    messages: flattenRawDialogToMessages(raw),
    ...(activeDialogIndex !== undefined && { activeDialogIndex }),
    ...(dialogBranchMetadata && { dialogBranchMetadata }),
    ...(typeof last_modified_timestamp === 'string' && { last_modified_timestamp }),
  };
}
