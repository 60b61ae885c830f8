import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import type { BranchType } from '@/core/dialog/types';
import { responsesOf, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';

export type ActiveBranchContent = { content: string; branchIndex: number; branchType: BranchType | 'none' };

export type BranchingSummary = {
  hasUserBranches: boolean;
  hasAssistantBranches: boolean;
  userBranchCount: number;
  assistantBranchCount: number;
};

/** Looks at the listed messages and their direct responses. `index` is that of the listed message. */
export function findMessageByNodeIdInTree(
  messages: readonly ChatMessage[],
  nodeId: string,
): { message: ChatMessage; index: number } | null {
  for (const [index, listed] of messages.entries()) {
    const message = [listed, ...responsesOf(listed)].find((candidate) => candidate.nodeId === nodeId);
    if (message) return { message, index };
  }
  return null;
}

/** Unlike in the stored document, the index counts only the responses of the branch's role. */
function branchContent(message: ChatMessage, branchType: BranchType, branchIndex: number) {
  const branch = responsesWithRole(message, branchType)[branchIndex];
  return branch && { content: branch.content, branchIndex, branchType };
}

/** The text of the active response, or the message's own with the type "none". */
export function getActiveBranchContent(message: ChatMessage): ActiveBranchContent {
  const version = message.userBranchMetadata && branchContent(message, 'user', message.activeUserBranchIndex ?? 0);
  const answer =
    message.assistantBranchMetadata && branchContent(message, 'assistant', message.activeAssistantBranchIndex ?? 0);
  return version ?? answer ?? { content: message.content, branchIndex: 0, branchType: 'none' };
}

/** The larger number counts: that of the responses at hand or the stored total. */
export function summarizeBranching(message: ChatMessage): BranchingSummary {
  const versionCount = responsesWithRole(message, 'user').length;
  const answerCount = responsesWithRole(message, 'assistant').length;
  return {
    hasUserBranches: versionCount > 1 || !!message.userBranchMetadata,
    hasAssistantBranches: answerCount > 1 || !!message.assistantBranchMetadata,
    userBranchCount: Math.max(versionCount, storedBranchTotal(message.userBranchMetadata)),
    assistantBranchCount: Math.max(answerCount, storedBranchTotal(message.assistantBranchMetadata)),
  };
}
