// The index row and the flat form are derived from the stored tree, so the three can't disagree.
import { NO_FOLDER, omit, pick, type JsonRecord } from '../values.ts';
import { activePath, nodesById, type Conversation, type DialogNode } from './dialogTree.ts';

/**
 * Each flat message repeats its whole subtree under `responses`: the size grows with the square of
 * the length, to half a gigabyte for 2,000 messages. Beyond this many nodes `responses` holds only
 * the direct children, which is all that a branch navigator counts.
 */
const MAX_NODES_WITH_WHOLE_SUBTREES = 100;

const ROW_FIELDS = [
  'id',
  'title',
  'creation_timestamp',
  'last_modified_timestamp',
  'last_user_activity_timestamp',
  'metadata',
  'owner',
  'plugins',
  'encryption',
  'saved',
];

export type FlatMessage = {
  role: 'user' | 'assistant';
  content: string;
  nodeId: string;
  responses?: FlatMessage[];
  [field: string]: unknown;
};

export function toIndexRow(conversation: Conversation): JsonRecord {
  const folder = conversation.dialogFolder || NO_FOLDER;
  const messageCount = activePath(conversation).length;
  return { ...pick(conversation, ROW_FIELDS), dialogFolder: folder, folderId: folder, messageCount };
}

export function toFlatConversation(conversation: Conversation): JsonRecord {
  const depth = nodesById(conversation).size <= MAX_NODES_WITH_WHOLE_SUBTREES ? Infinity : 1;
  const folder = conversation.dialogFolder;
  return {
    ...omit(conversation, ['dialog', 'media_generation_tools']),
    mediaGenerationTools: conversation.media_generation_tools,
    folderId: folder && folder !== NO_FOLDER ? folder : null,
    messages: toFlatMessages(conversation, depth),
  };
}

export function toFlatMessages(conversation: Conversation, responseDepth: number): FlatMessage[] {
  return activePath(conversation).map((node) => toMessage(node, responseDepth));
}

function toMessage({ type, text, response = [], ...fields }: DialogNode, depth: number): FlatMessage {
  const message: FlatMessage = { role: type, content: text, ...fields };
  if (depth > 0 && response.length > 0) message.responses = response.map((child) => toMessage(child, depth - 1));
  return message;
}
