import { finiteNumber, isRecord } from '@/core/values/narrow';
import { storedBranchTotal } from './branchMetadata';
import { nodeList } from './dialogTree';
import type { ActivePathEntry, DialogNode, RawDialog } from './types';

const MAX_BRANCH_WALK_NODES = 100_000;

function activeChildIndex(node: DialogNode): number {
  return finiteNumber(node.type === 'user' ? node.activeAssistantBranchIndex : node.activeUserBranchIndex) ?? 0;
}

function nodeAtOrFirst(nodes: readonly DialogNode[] | undefined, index: number | undefined): DialogNode | undefined {
  const list = nodeList(nodes);
  const node = list[finiteNumber(index) ?? 0];
  return isRecord(node) ? node : list.find(isRecord);
}

/** The shown nodes, root first. An index that names no child falls back to the first child. */
export function getActivePathFromRawDialog(
  dialog: readonly DialogNode[] | undefined,
  activeRootIndex?: number,
): { nodes: DialogNode[]; leafNodeId?: string } {
  const nodes: DialogNode[] = [];
  let node = nodeAtOrFirst(dialog, activeRootIndex);
  while (node) {
    nodes.push(node);
    node = nodeAtOrFirst(node.response, activeChildIndex(node));
  }
  const leaf = nodes.at(-1);
  return leaf ? { nodes, leafNodeId: leaf.nodeId } : { nodes };
}

function isBranchPoint(node: DialogNode, children: readonly DialogNode[]): boolean {
  const total = storedBranchTotal(node.type === 'user' ? node.assistantBranchMetadata : node.userBranchMetadata);
  return children.length > 1 || (Number.isInteger(total) && total > 1);
}

/** The branch points of the stored active path. Below the root, an index that names no child ends the walk. */
export function deriveActivePathFromRawDialog(raw: RawDialog): ActivePathEntry[] | undefined {
  const entries: ActivePathEntry[] = [];
  let node = nodeAtOrFirst(raw.dialog, raw.activeDialogIndex);
  for (let visited = 0; node && visited < MAX_BRANCH_WALK_NODES; visited++) {
    const children = nodeList(node.response);
    if (children.length === 0) break;
    const activeIndex = activeChildIndex(node);
    if (node.nodeId && isBranchPoint(node, children)) {
      entries.push({ nodeId: node.nodeId, activeIndex, branchType: node.type === 'user' ? 'assistant' : 'user' });
    }
    node = children[activeIndex];
  }
  return entries.length > 0 ? entries : undefined;
}
