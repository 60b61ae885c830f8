import { randomUUID } from 'node:crypto';
import { addChild, type Conversation, type DialogNode } from '../storage/dialogTree.ts';
import { estimateTokens, NO_FOLDER, recordOrEmpty, type JsonRecord } from '../values.ts';
import { AUTO_CHOICE, modelReference } from './models.ts';

const MINUTE_MS = 60_000;
const MESSAGE_GAP_MS = 20_000;

/** A text, or a text with further fields of its node. */
export type MessageSketch =
  | string
  | {
      text: string;
      modelId?: string;
      /** Versions that come before this one, each with the messages that followed it. */
      earlier?: MessageSketch[][];
      [field: string]: unknown;
    };

/** Any further field goes into the stored document as it is. */
export type ConversationSketch = {
  id?: string;
  title: string;
  /** User and assistant in turn, the user first. Default: one short exchange. */
  messages?: MessageSketch[];
  /** Age of the last message. Default 0. */
  minutesAgo?: number;
  folderId?: string;
  modelId?: string;
  [field: string]: unknown;
};

export function buildConversation(sketch: ConversationSketch): Conversation {
  const { id = randomUUID(), minutesAgo = 0, folderId = NO_FOLDER, modelId, messages: given, ...fields } = sketch;
  const messages = given ?? [`Tell me about ${sketch.title}.`, `Here is what I know about ${sketch.title}.`];
  const endMs = Date.now() - minutesAgo * MINUTE_MS;
  const timeAt = (position: number) =>
    new Date(endMs - Math.max(0, messages.length - 1 - position) * MESSAGE_GAP_MS).toISOString();

  const conversation: Conversation = {
    id,
    dialogFolder: folderId,
    creation_timestamp: timeAt(0),
    last_modified_timestamp: timeAt(messages.length),
    last_user_activity_timestamp: timeAt(messages.length),
    model: modelReference(modelId ?? 'auto'),
    dialog: [],
    ...fields,
    metadata: {
      source: 'user',
      llm_state: messages.length > 0 ? 'complete' : 'created',
      ...recordOrEmpty(fields.metadata),
    },
  };

  let nodeCount = 0;
  function addThread(thread: MessageSketch[], start: DialogNode | undefined, startPosition: number): void {
    let parent = start;
    for (const [offset, message] of thread.entries()) {
      const { earlier = [], ...own }: Exclude<MessageSketch, string> =
        typeof message === 'string' ? { text: message } : message;
      for (const version of earlier) addThread(version, parent, startPosition + offset);
      const type = parent?.type === 'user' ? 'assistant' : 'user';
      const nodeId = `msg_${id.slice(-6)}_${(nodeCount += 1)}`;
      const node: DialogNode = {
        type,
        nodeId,
        timestamp: timeAt(startPosition + offset),
        ...(type === 'assistant' && answerFields(own.text, own.modelId ?? modelId ?? AUTO_CHOICE)),
        ...own,
      };
      addChild(conversation, parent, node);
      parent = node;
    }
  }
  addThread(messages, undefined, 0);
  return conversation;
}

function answerFields(text: string, modelId: string): JsonRecord {
  return {
    modelId,
    model: modelReference(modelId),
    completion_tokens: estimateTokens(text),
    streamingDuration: 600 + text.length * 4,
    durableStreamingStatus: 'completed',
  };
}
