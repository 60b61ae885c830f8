import { getActivePathFromRawDialog } from '@/core/dialog/activePath';
import { countBranches } from '@/core/dialog/branchMetadata';
import { findVisit, nodeList } from '@/core/dialog/dialogTree';
import { createNodeFlattener } from '@/core/dialog/flattenDialog';
import type { DialogNode, RawDialog } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';

export type RegenerateTargets = {
  parentUser: ChatMessage;
  assistantMessage: ChatMessage;
  /** The stored active path. */
  flattenedMessages: ChatMessage[];
  /** The parent's position in `flattenedMessages`; 0 when it isn't on that path. */
  userMessageIndex: number;
  nextAssistantBranchCount: number;
};

const UNSTORED_ANSWER_IDS = new Set<unknown>(['streaming-placeholder', 'stopped-snapshot']);

export function canRegenerateAssistantMessage(message: ChatMessage): boolean {
  const { metadata, durableStreamingStatus } = message;
  if (message.role !== 'assistant' || UNSTORED_ANSWER_IDS.has(metadata?.id)) return false;
  if (durableStreamingStatus === 'interrupted' || metadata?.interrupted_by_user === true) return false;
  return !!trimmedText(message.content || message.partialText) || durableStreamingStatus === 'completed';
}

export function findAssistantInRawDialog(
  raw: RawDialog,
  target: { nodeId?: string; metadataId?: string },
): { assistant: DialogNode; parentUser: DialogNode | null } | null {
  const nodeId = trimmedText(target.nodeId);
  const metadataId = trimmedText(target.metadataId);
  const isTarget = (node: DialogNode) =>
    (!!nodeId && node.nodeId === nodeId) || (!!metadataId && node.metadata?.id === metadataId);
  const visit = findVisit(raw.dialog, (node) => node.type === 'assistant' && isTarget(node));
  if (!visit) return null;
  const parent = visit.parent?.node;
  return { assistant: visit.node, parentUser: parent?.type === 'user' ? parent : null };
}

export function countAssistantBranchesOnRawUser(user: DialogNode): number {
  const answers = nodeList(user.response).filter((child) => child?.type === 'assistant');
  return countBranches(answers, user.assistantBranchMetadata);
}

export function resolveRegenerateTargetsFromRaw(raw: RawDialog, answer: ChatMessage): RegenerateTargets | null {
  const found = findAssistantInRawDialog(raw, { nodeId: answer.nodeId, metadataId: answer.metadata?.id });
  if (!found?.parentUser) return null;
  const flatten = createNodeFlattener();
  const flattenedMessages = getActivePathFromRawDialog(raw.dialog, raw.activeDialogIndex).nodes.map(flatten);
  const parentUser = flatten(found.parentUser);
  const userIndex = flattenedMessages.findIndex(
    ({ role, nodeId }) => role === 'user' && !!nodeId && nodeId === parentUser.nodeId,
  );
  return {
    parentUser,
    assistantMessage: flatten(found.assistant),
    flattenedMessages,
    userMessageIndex: Math.max(userIndex, 0),
    nextAssistantBranchCount: countAssistantBranchesOnRawUser(found.parentUser),
  };
}
