import { resolveBranchNavigatorPlacement } from '@/core/dialog/branching/branchNavigator';
import type { BranchNavigatorPlacement, ConversationBranchFields } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { resolveLastCompletedAssistantIndex } from './conversationActions';
import { getMessageId } from './messageFields';

export type MessageRow = {
  /** Unique in the list. It begins as the message's id and outlives it, see `createKeyPicker`. */
  key: string;
  messageId: string;
  message: ChatMessage;
  /** Only of an answer. */
  question?: ChatMessage;
  index: number;
  isLast: boolean;
  /** This row receives the streamed text. */
  isStreaming: boolean;
  /** The newest finished answer, which offers to share and to download the conversation. */
  carriesConversationActions: boolean;
  /** The alternatives to step through, and the message that holds them; null when there is only one. */
  branches: { placement: BranchNavigatorPlacement; owner: ChatMessage } | null;
};

export type MessageRowsInput = {
  messages: readonly ChatMessage[];
  isStreaming: boolean;
  /** The last row when absent. */
  streamingMessageIndex?: number;
  conversationBranchMeta?: ConversationBranchFields | null;
};

/**
 * An answer changes its id twice while it is being read: from placeholder to finished reply to stored version.
 * A message that takes the place of one that has left therefore keeps that row, which is neither built nor measured
 * again.
 */
function createKeyPicker(messages: readonly ChatMessage[], previous: readonly MessageRow[]) {
  const currentIds = new Set(previous.length > 0 ? messages.map(getMessageId) : []);
  const previousKeys = new Map(previous.map((row) => [row.messageId, row.key]));
  const taken = new Set<string>();

  return (messageId: string, { role }: ChatMessage, index: number): string => {
    const before = previous[index];
    const keepsRow =
      before?.messageId === messageId ||
      (before?.message.role === role && !currentIds.has(before.messageId) && !previousKeys.has(messageId));
    let key = keepsRow ? before.key : (previousKeys.get(messageId) ?? messageId);
    while (taken.has(key)) key += `#${index}`;
    taken.add(key);
    return key;
  };
}

function findBranches(
  { messages, conversationBranchMeta }: MessageRowsInput,
  message: ChatMessage,
  index: number,
): MessageRow['branches'] {
  const placement = resolveBranchNavigatorPlacement(messages, index, conversationBranchMeta);
  if (!placement || placement.state.totalBranches <= 1) return null;
  return { placement, owner: message.role === 'assistant' ? (messages[index - 1] ?? message) : message };
}

/** `previous` is the last result for the same conversation. */
export function buildMessageRows(input: MessageRowsInput, previous: readonly MessageRow[] = []): MessageRow[] {
  const { messages, isStreaming, streamingMessageIndex = messages.length - 1 } = input;
  const newestAnswerIndex = resolveLastCompletedAssistantIndex(messages);
  const pickKey = createKeyPicker(messages, previous);

  return messages.map((message, index) => {
    const messageId = getMessageId(message, index);
    return {
      key: pickKey(messageId, message, index),
      messageId,
      message,
      question: message.role === 'assistant' ? messages[index - 1] : undefined,
      index,
      isLast: index === messages.length - 1,
      isStreaming: isStreaming && index === streamingMessageIndex && message.role === 'assistant',
      carriesConversationActions: index === newestAnswerIndex,
      branches: findBranches(input, message, index),
    };
  });
}
