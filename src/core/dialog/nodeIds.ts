import { randomSuffix } from '@/core/messages/randomSuffix';
import type { ChatMessage } from '@/core/messages/types';
import { walkNodes } from './dialogTree';
import type { DialogNode } from './types';

export const ROOT_PARENT_ID = 'ROOT';

export function generateNodeId(): string {
  return `msg_${Date.now()}_${randomSuffix()}`;
}

export function ensureNodeIdForProgrammaticAppend(message: ChatMessage, position: number): ChatMessage {
  const needsId = position === 0 && message.role === 'user' && !message.userBranchInfo && !message.nodeId;
  return needsId ? { ...message, nodeId: generateNodeId() } : message;
}

/** Fills missing ids and sets every parent id, in place. */
export function assignNodeIds(nodes: DialogNode[] | undefined, parentId: string = ROOT_PARENT_ID): void {
  for (const { node, parent } of walkNodes(nodes)) {
    node.nodeId ||= generateNodeId();
    node.parentNodeId = parent ? parent.node.nodeId : parentId;
  }
}
