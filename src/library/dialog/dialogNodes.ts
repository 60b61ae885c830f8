import { findVisit, walkNodes } from '@/core/dialog/dialogTree';
import { generateNodeId, ROOT_PARENT_ID } from '@/core/dialog/nodeIds';
import type { DialogNode } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';

/** Of two nodes with the same id, the later one stays. */
export function buildNodeMap(nodes: readonly DialogNode[] | undefined): Map<string, DialogNode> {
  const nodesById = new Map<string, DialogNode>();
  for (const { node } of walkNodes(nodes)) {
    if (node.nodeId) nodesById.set(node.nodeId, node);
  }
  return nodesById;
}

/** The child positions from the top list down to the node. */
export function getPathToNode(nodes: readonly DialogNode[] | undefined, nodeId: string): number[] | null {
  const positions: number[] = [];
  for (let visit = findVisit(nodes, (node) => node.nodeId === nodeId); visit; visit = visit.parent) {
    positions.push(visit.position);
  }
  return positions.length > 0 ? positions.reverse() : null;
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
