// A conversation is a tree: a user node's children are its answers, an answer's children are the
// versions of the next user message. It is as deep as the chat is long, so nothing here recurses.
import { isRecord, recordOrEmpty, type JsonRecord } from '../values.ts';

export const ROOT = 'ROOT';
export const MAX_BRANCHES = 10;

export type DialogNode = {
  type: 'user' | 'assistant';
  text: string;
  nodeId: string;
  response?: DialogNode[];
  [field: string]: unknown;
};

export type Conversation = { id: string; dialog: DialogNode[]; [field: string]: unknown };

/** A place that holds alternatives: the conversation itself for the roots, else a node. */
export type Fork = { owner: JsonRecord; children: DialogNode[]; indexField: string; metadataField: string };

export function rootFork(conversation: Conversation): Fork {
  const fields = { indexField: 'activeDialogIndex', metadataField: 'dialogBranchMetadata' };
  return { owner: conversation, children: conversation.dialog, ...fields };
}

export function forkOf(node: DialogNode): Fork {
  const fields =
    node.type === 'user'
      ? { indexField: 'activeAssistantBranchIndex', metadataField: 'assistantBranchMetadata' }
      : { indexField: 'activeUserBranchIndex', metadataField: 'userBranchMetadata' };
  return { owner: node, children: node.response ?? [], ...fields };
}

function activeChild({ owner, children, indexField }: Fork): DialogNode | undefined {
  const index = owner[indexField];
  return children[typeof index === 'number' ? index : 0] ?? children[0];
}

export function activePath(conversation: Conversation): DialogNode[] {
  const path: DialogNode[] = [];
  for (let node = activeChild(rootFork(conversation)); node; node = activeChild(forkOf(node))) path.push(node);
  return path;
}

type PlacedNode = { node: DialogNode; parent?: DialogNode };

export function nodesById(conversation: Conversation): Map<string, PlacedNode> {
  const placed: PlacedNode[] = conversation.dialog.map((node) => ({ node }));
  for (const { node: parent } of placed) {
    for (const node of parent.response ?? []) placed.push({ node, parent });
  }
  return new Map(placed.map((entry) => [entry.node.nodeId, entry]));
}

/** Adds a child below `parent` (a root without one), makes it the shown one and keeps the count right. */
export function addChild(conversation: Conversation, parent: DialogNode | undefined, child: DialogNode): void {
  if (parent) parent.response ??= [];
  const { owner, children, indexField, metadataField } = parent ? forkOf(parent) : rootFork(conversation);
  child.parentNodeId = parent?.nodeId ?? ROOT;
  children.push(child);
  if (children.length === 1) return;
  owner[indexField] = children.length - 1;
  owner[metadataField] = {
    createdAt: child.timestamp,
    ...recordOrEmpty(owner[metadataField]),
    totalBranches: children.length,
    lastBranchedAt: child.timestamp,
  };
}

/** Turns the active path so that it leads through the node. */
export function showNode(conversation: Conversation, nodeId: string): void {
  const nodes = nodesById(conversation);
  for (let at = nodes.get(nodeId); at; at = at.parent && nodes.get(at.parent.nodeId)) {
    const { owner, children, indexField } = at.parent ? forkOf(at.parent) : rootFork(conversation);
    if (children.length > 1) owner[indexField] = children.indexOf(at.node);
  }
}

/** Why the value is no sound list of root nodes, or nothing when it is one. */
export function findDialogFault(dialog: unknown): string | undefined {
  const seenIds = new Set<string>();
  const lists = [dialog];
  for (const list of lists) {
    if (!Array.isArray(list)) return '"dialog" and every "response" must be lists';
    if (list.length > MAX_BRANCHES) return `At most ${MAX_BRANCHES} alternatives may stand at one point`;
    for (const node of list) {
      if (!isRecord(node) || (node.type !== 'user' && node.type !== 'assistant') || typeof node.text !== 'string') {
        return 'Every node needs a "type" ("user" or "assistant") and a "text"';
      }
      if (typeof node.nodeId !== 'string' || seenIds.has(node.nodeId)) return 'Every node needs a "nodeId" of its own';
      seenIds.add(node.nodeId);
      if (node.response !== undefined) lists.push(node.response);
    }
  }
  return undefined;
}

export function isConversation(value: unknown): value is Conversation {
  return isRecord(value) && typeof value.id === 'string' && findDialogFault(value.dialog) === undefined;
}
