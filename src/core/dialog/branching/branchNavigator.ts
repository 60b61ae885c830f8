import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import type {
  BranchNavigatorPlacement,
  BranchNavigatorState,
  BranchType,
  ConversationBranchFields,
} from '@/core/dialog/types';
import { responsesOf, responsesWithRole } from '@/core/messages/messageTree';
import type { ChatMessage } from '@/core/messages/types';
import { isRealUserBranchPoint } from './branchPoints';

function navigatorState(owner: ChatMessage, branchType: BranchType): BranchNavigatorState {
  const alternatives = responsesWithRole(owner, branchType).length;
  const activeIndex = branchType === 'user' ? owner.activeUserBranchIndex : owner.activeAssistantBranchIndex;
  return {
    totalBranches: alternatives > 1 ? alternatives : responsesOf(owner).length,
    currentIndex: activeIndex ?? 0,
    branchType,
  };
}

export function getBranchNavigatorState(message: ChatMessage): BranchNavigatorState | null {
  const responses = responsesOf(message);
  if (responses.length < 2) return null;
  const firstRole = responses[0]?.role;
  if (message.role === 'user') {
    return firstRole === 'user' || firstRole === 'assistant' ? navigatorState(message, firstRole) : null;
  }
  const holdsVersions = message.role === 'assistant' && responses.some((response) => response.role === 'user');
  return holdsVersions ? navigatorState(message, 'user') : null;
}

export function getRootBranchNavigatorState(fields?: ConversationBranchFields | null): BranchNavigatorState | null {
  const totalBranches = storedBranchTotal(fields?.dialogBranchMetadata);
  if (totalBranches <= 1) return null;
  return { totalBranches, currentIndex: fields?.activeDialogIndex ?? 0, branchType: 'user', isRootLevel: true };
}

function placementOnItself(
  message: ChatMessage,
  rootState: BranchNavigatorState | null,
): BranchNavigatorPlacement | null {
  if (message.role !== 'user' || !message.nodeId) return null;
  if (rootState) return { state: rootState, ownerNodeId: message.nodeId, branchType: 'user', isRootLevel: true };
  const state = isRealUserBranchPoint(message) ? getBranchNavigatorState(message) : null;
  return state && { state, ownerNodeId: message.nodeId, branchType: state.branchType };
}

function placementAmongSiblings(
  { role }: ChatMessage,
  owner: ChatMessage | undefined,
): BranchNavigatorPlacement | null {
  if (!owner?.nodeId || owner.role === role) return null;
  const branchMetadata = role === 'user' ? owner.userBranchMetadata : owner.assistantBranchMetadata;
  if (!branchMetadata || responsesWithRole(owner, role).length < 2) return null;
  return { state: navigatorState(owner, role), ownerNodeId: owner.nodeId, branchType: role };
}

/** The navigator under the message at the index. It sits on the shown alternative, and switches that one's parent. */
export function resolveBranchNavigatorPlacement(
  messages: readonly ChatMessage[],
  index: number,
  fields?: ConversationBranchFields | null,
): BranchNavigatorPlacement | null {
  const message = messages[index];
  if (!message) return null;
  const rootState = index === 0 ? getRootBranchNavigatorState(fields) : null;
  return placementOnItself(message, rootState) ?? placementAmongSiblings(message, messages[index - 1]);
}
