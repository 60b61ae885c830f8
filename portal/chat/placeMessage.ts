import { randomUUID } from 'node:crypto';
import { Refusal } from '../http/reply.ts';
import {
  activePath,
  addChild,
  forkOf,
  MAX_BRANCHES,
  nodesById,
  ROOT,
  showNode,
  type Conversation,
  type DialogNode,
} from '../storage/dialogTree.ts';
import { isoNow, pick } from '../values.ts';
import type { ChatRequest } from './readChatRequest.ts';

const KEPT_MESSAGE_FIELDS = [
  'files',
  'fileContents',
  'metadata',
  'mentions',
  'orvaneMetadata',
  'userBranchInfo',
  'knowledgeContext',
  'knowledgeGrounding',
];

/**
 * Puts the request's message where it belongs in the tree and returns the user node to answer.
 * A refusal may come after a first change, so the caller hands in a copy.
 */
export function placeMessage(conversation: Conversation, request: ChatRequest): DialogNode {
  followBranchContext(conversation, request);
  const question = findOrAddQuestion(conversation, request);
  requireRoom(question, 'answers to one message');
  showNode(conversation, question.nodeId);
  return question;
}

function findOrAddQuestion(conversation: Conversation, request: ChatRequest): DialogNode {
  const { operation, message } = request;
  const nodes = nodesById(conversation);
  function requireNode(nodeId: string, type: DialogNode['type']): DialogNode {
    const node = nodes.get(nodeId)?.node;
    if (node?.type !== type) throw new Refusal(400, `The conversation has no ${type} message "${nodeId}"`);
    return node;
  }

  if (operation?.type === 'regenerate') return requireNode(operation.parentNodeId, 'user');

  const sent = { text: message.content, ...pick(message, KEPT_MESSAGE_FIELDS) };
  if (operation?.parentNodeId === ROOT) {
    const root = conversation.dialog.find((node) => node.nodeId === operation.targetNodeId);
    if (!root) throw new Refusal(400, 'Save the edited first message before asking for its answer');
    return Object.assign(root, sent);
  }
  // A retry after a failed answer: the message is stored already and gets a further answer.
  if (nodes.has(message.nodeId)) return requireNode(message.nodeId, 'user');

  const parent = operation ? requireNode(operation.targetNodeId, 'assistant') : lastAnswer(conversation, request);
  if (parent) requireRoom(parent, 'versions of one message');
  const question: DialogNode = { type: 'user', nodeId: message.nodeId, timestamp: isoNow(), ...sent };
  addChild(conversation, parent, question);
  return question;
}

function lastAnswer(conversation: Conversation, request: ChatRequest): DialogNode | undefined {
  const path = activePath(conversation);
  if (request.activePath.length === 0 && path.some((node) => forkOf(node).children.length > 1)) {
    throw new Refusal(400, 'BRANCH_CONTEXT_REQUIRED', {
      code: 'BRANCH_CONTEXT_REQUIRED',
      details: 'Send activePath for nested branched append',
    });
  }
  const last = path.at(-1);
  if (last?.type !== 'user') return last;
  // A user node below a user node would read as a version of it, so the missing answer gets a place.
  const missing: DialogNode = { type: 'assistant', text: '', nodeId: randomUUID(), durableStreamingStatus: 'error' };
  addChild(conversation, last, missing);
  return missing;
}

/** Switches the stored active path to the one that the sender sees. */
function followBranchContext(conversation: Conversation, request: ChatRequest): void {
  const { activeDialogIndex, operation } = request;
  if (activeDialogIndex !== undefined) {
    if (activeDialogIndex > 0 && !conversation.dialog[activeDialogIndex]) {
      throw new Refusal(400, `"activeDialogIndex" ${activeDialogIndex} names no first message`);
    }
    conversation.activeDialogIndex = activeDialogIndex;
  }

  const nodes = nodesById(conversation);
  for (const { nodeId, activeIndex, branchType } of request.activePath) {
    const node = nodes.get(nodeId)?.node;
    if (!node) throw new Refusal(400, `"activePath" names the unknown message "${nodeId}"`);
    // An edit's path already names the version that it is about to add.
    if (operation?.type === 'edit' && operation.targetNodeId === nodeId) continue;
    const { children, indexField } = forkOf(node);
    if (children[activeIndex]?.type !== branchType) {
      throw new Refusal(400, `"activePath" names no ${branchType} branch ${activeIndex} below "${nodeId}"`);
    }
    node[indexField] = activeIndex;
  }
}

function requireRoom(node: DialogNode, what: string): void {
  if (forkOf(node).children.length >= MAX_BRANCHES)
    throw new Refusal(400, `There can be at most ${MAX_BRANCHES} ${what}`);
}
