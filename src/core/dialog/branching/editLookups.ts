import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import { findNodeInDialog } from '@/core/dialog/dialogTree';
import { flattenRawDialogToMessages, rawNodeToMessage } from '@/core/dialog/flattenDialog';
import type { RawDialog } from '@/core/dialog/types';
import { responsesOf, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';

function showsSignsOfBranching(message: ChatMessage): boolean {
  return (
    storedBranchTotal(message.userBranchMetadata) > 1 ||
    storedBranchTotal(message.assistantBranchMetadata) > 1 ||
    responsesOf(message).length > 1
  );
}

/** True when the shown list doesn't tell reliably where an edit belongs. */
export function needsRawDialogForMidEdit(messages: readonly ChatMessage[], parentAssistant: ChatMessage): boolean {
  if (!trimmedText(parentAssistant.nodeId)) return true;
  const lacksAnswers =
    responsesOf(parentAssistant).length <= 1 || responsesWithRole(parentAssistant, 'assistant').length === 0;
  return (!!parentAssistant.assistantBranchMetadata && lacksAnswers) || messages.some(showsSignsOfBranching);
}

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
