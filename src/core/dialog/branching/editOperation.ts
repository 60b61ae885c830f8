import { countBranches } from '@/core/dialog/branchMetadata';
import { generateNodeId, ROOT_PARENT_ID } from '@/core/dialog/nodeIds';
import type { ActivePathEntry, EditOperation, UserBranchInfo } from '@/core/dialog/types';
import { responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage, MessageFileEntry, MessageMetadata } from '@/core/messages/types';
import { trimmedText } from '@/core/values/narrow';

export type Edit = {
  content: string;
  originalUser: ChatMessage;
  branchIndex: number;
  /** An empty list removes the files of the original. */
  files?: MessageFileEntry[];
  metadata?: MessageMetadata;
};

export type EditedUserMessage = ChatMessage & {
  nodeId: string;
  parentNodeId: string;
  targetNodeId: string;
  userBranchInfo: UserBranchInfo;
};

function carriedFields({ originalUser, files, metadata }: Edit) {
  return {
    files: files ?? originalUser.files,
    metadata: metadata ?? originalUser.metadata,
    knowledgeContext: originalUser.knowledgeContext,
    knowledgeGrounding: originalUser.knowledgeGrounding,
    orvaneMetadata: originalUser.orvaneMetadata,
  };
}

/** -1 means that the first message is being edited. */
export function resolveParentAssistantIndexForUserEdit(messages: readonly ChatMessage[], userIndex: number): number {
  return messages.findLastIndex((message, index) => index < userIndex && message.role === 'assistant');
}

export function resolveNextUserBranchIndex(parentAssistant: ChatMessage): number {
  return countBranches(responsesWithRole(parentAssistant, 'user'), parentAssistant.userBranchMetadata);
}

/** The server hangs the message under `targetNodeId`; `parentNodeId` names that answer's own parent. */
export function buildEditedUserMessageForSend(
  edit: Edit & { parentAssistant: ChatMessage; parentAssistantIndex: number },
): EditedUserMessage | null {
  const { parentAssistant } = edit;
  const targetNodeId = trimmedText(parentAssistant.nodeId);
  const parentNodeId = trimmedText(parentAssistant.parentNodeId) ?? trimmedText(edit.originalUser.parentNodeId);
  if (!targetNodeId || !parentNodeId) return null;
  return {
    role: 'user',
    content: edit.content,
    nodeId: generateNodeId(),
    ...carriedFields(edit),
    userBranchInfo: {
      branchIndex: edit.branchIndex,
      createdAt: new Date().toISOString(),
      editedFrom: parentAssistant.activeUserBranchIndex ?? 0,
      parentAssistantBranchContext: {
        parentAssistantBranchIndex: parentAssistant.activeAssistantBranchIndex ?? 0,
        parentDialogIndex: edit.parentAssistantIndex,
        depth: 0,
      },
    },
    targetNodeId,
    parentNodeId,
  };
}

export function buildRootEditedUserMessageForSend(edit: Edit & { editedFrom?: number }): EditedUserMessage {
  const nodeId = generateNodeId();
  return {
    role: 'user',
    content: edit.content,
    nodeId,
    parentNodeId: ROOT_PARENT_ID,
    targetNodeId: nodeId,
    ...carriedFields(edit),
    userBranchInfo: {
      branchIndex: edit.branchIndex,
      createdAt: new Date().toISOString(),
      editedFrom: edit.editedFrom ?? 0,
    },
  };
}

export function mergeActivePathForUserEdit(
  path: ActivePathEntry[] | undefined,
  parentNodeId: string | undefined,
  branchIndex: number,
): ActivePathEntry[] | undefined {
  if (!parentNodeId) return path;
  const edited: ActivePathEntry = { nodeId: parentNodeId, activeIndex: branchIndex, branchType: 'user' };
  if (!path?.some((entry) => entry.nodeId === parentNodeId)) return [...(path ?? []), edited];
  return path.map((entry) => (entry.nodeId === parentNodeId ? { ...entry, ...edited } : entry));
}

export function buildEditOperation(args: {
  userMessage: ChatMessage;
  activePath?: ActivePathEntry[];
  targetMessageIndex?: number;
}): EditOperation | null {
  const { userMessage, activePath = [], targetMessageIndex } = args;
  const { userBranchInfo } = userMessage;
  const parentNodeId = trimmedText(userMessage.parentNodeId);
  const targetNodeId = trimmedText(userMessage.targetNodeId);
  if (typeof userBranchInfo?.branchIndex !== 'number' || !parentNodeId || !targetNodeId) return null;
  return {
    type: 'edit',
    ...(targetMessageIndex !== undefined && { targetMessageIndex }),
    branchingContext: {
      type: 'user_branch',
      parentNodeId,
      targetNodeId,
      activeUserBranchIndex: userBranchInfo.branchIndex,
      totalUserBranches: userBranchInfo.branchIndex + 1,
      userBranchInfo,
      ...(activePath.length > 0 && { activePath }),
    },
  };
}

export function buildOptimisticMessagesForEdit(
  messages: readonly ChatMessage[],
  truncateThroughIndex: number,
  editedUserMessage: ChatMessage,
): ChatMessage[] {
  return [...messages.slice(0, truncateThroughIndex + 1), editedUserMessage];
}
