import { findNodeInDialog } from '@/core/dialog/dialogTree';
import { flattenRawDialogToMessages, rawNodeToMessage } from '@/core/dialog/flattenDialog';
import type { RawDialog } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';

export function resolveParentAssistantForEditFromRaw(raw: RawDialog, assistantNodeId: string): ChatMessage | null {
  const node = findNodeInDialog(raw.dialog, assistantNodeId);
  return node?.type === 'assistant' ? rawNodeToMessage(node) : null;
}

export function enrichAssistantParentNodeId(
  answer: ChatMessage,
  messages: readonly ChatMessage[],
  index: number,
): ChatMessage {
  if (trimmedText(answer.parentNodeId)) return answer;
  const previous = messages[index - 1];
  const parentNodeId = previous?.role === 'user' ? trimmedText(previous.nodeId) : undefined;
  return parentNodeId ? { ...answer, parentNodeId } : answer;
}

function findStoredAnswer(raw: RawDialog, shown: ChatMessage, index: number): ChatMessage | undefined {
  const stored = flattenRawDialogToMessages(raw);
  if (stored[index]?.role === 'assistant') return stored[index];

  const answers = stored.filter((message) => message.role === 'assistant');
  const nodeId = trimmedText(shown.nodeId);
  if (nodeId) {
    return resolveParentAssistantForEditFromRaw(raw, nodeId) ?? answers.find((answer) => answer.nodeId === nodeId);
  }
  const text = trimmedText(shown.content);
  return answers.find((answer) => answer.content.trim() === text);
}

/** The stored form of the shown answer at the index, under which an edited message will hang. */
export function resolveParentAssistantForMidEdit(
  raw: RawDialog,
  messages: readonly ChatMessage[],
  index: number,
): ChatMessage | null {
  const shown = messages[index];
  if (shown?.role !== 'assistant') return null;
  const answer = findStoredAnswer(raw, shown, index);
  return answer && trimmedText(answer.nodeId) ? enrichAssistantParentNodeId(answer, messages, index) : null;
}
