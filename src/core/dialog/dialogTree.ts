import { isRecord } from '@/core/values/narrow';
import type { DialogNode, RawDialog } from './types';

export type NodeVisit = {
  node: DialogNode;
  /** The node's position among its siblings. */
  position: number;
  parent?: NodeVisit;
};

/** Returns the value if it is a list of nodes, else an empty list. */
export function nodeList(nodes: readonly DialogNode[] | null | undefined): readonly DialogNode[] {
  return Array.isArray(nodes) ? nodes : [];
}

/** Walks in pre-order without recursion, because a tree is as deep as its chat is long. */
export function* walkNodes(roots: readonly DialogNode[] | null | undefined): Generator<NodeVisit> {
  const waiting: NodeVisit[] = [];
  const enqueue = (nodes: readonly DialogNode[], parent?: NodeVisit) => {
    for (let position = nodes.length - 1; position >= 0; position--) {
      const node = nodes[position];
      if (isRecord(node)) waiting.push({ node, position, parent });
    }
  };
  enqueue(nodeList(roots));
  for (let visit = waiting.pop(); visit; visit = waiting.pop()) {
    yield visit;
    enqueue(nodeList(visit.node.response), visit);
  }
}

export function findVisit(
  roots: readonly DialogNode[] | null | undefined,
  matches: (node: DialogNode) => boolean,
): NodeVisit | undefined {
  for (const visit of walkNodes(roots)) {
    if (matches(visit.node)) return visit;
  }
  return undefined;
}

export function findNodeById(nodes: readonly DialogNode[] | undefined, nodeId: string | undefined): DialogNode | null {
  if (nodeId === undefined) return null;
  return findVisit(nodes, (node) => node.nodeId === nodeId)?.node ?? null;
}

/** For an id taken from a message or a request, where an empty one means that there is none. */
export function findNodeInDialog(dialog: RawDialog['dialog'], nodeId: string | undefined): DialogNode | null {
  return nodeId ? findNodeById(dialog, nodeId) : null;
}
