import { buildRawDialogAfterRootEdit } from '@/core/dialog/branching/buildRawDialogAfterRootEdit';
import { resolveParentAssistantForMidEdit } from '@/core/dialog/branching/editLookups';
import {
  buildEditedUserMessageForSend,
  buildEditOperation,
  buildRootEditedUserMessageForSend,
  mergeActivePathForUserEdit,
  resolveNextUserBranchIndex,
  type Edit,
} from '@/core/dialog/branching/editOperation';
import { isUserBranchLimitReached } from '@/core/dialog/branchLimits';
import { findNodeInDialog, nodeList } from '@/core/dialog/dialogTree';
import type { ActivePathEntry, BranchContext, EditOperation, RawDialog } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import { finiteNumber } from '@/core/values/narrow';

type NewVersion = Omit<Edit, 'branchIndex'>;

export type EditPlan = { userMessage: ChatMessage; operation: EditOperation; branchContextOverride?: BranchContext };
export type EditRefusal = 'limitReached' | 'unresolved';

/** A new version of the first message, and the document that holds it. */
export function planRootEdit(raw: RawDialog, version: NewVersion): (EditPlan & { dialog: RawDialog }) | EditRefusal {
  const userMessage = buildRootEditedUserMessageForSend({
    ...version,
    branchIndex: nodeList(raw.dialog).length,
    editedFrom: finiteNumber(raw.activeDialogIndex),
  });
  const edited = buildRawDialogAfterRootEdit(raw, userMessage);
  if (!edited) return 'limitReached';
  const operation = buildEditOperation({ userMessage, targetMessageIndex: 0 });
  if (!operation) return 'unresolved';
  return {
    userMessage,
    operation,
    branchContextOverride: { activeDialogIndex: edited.branchIndex },
    dialog: edited.raw,
  };
}

/** A new version of the message that follows the answer at `parentIndex` of the shown list. */
export function planLaterEdit(
  raw: RawDialog,
  version: NewVersion,
  place: { shown: readonly ChatMessage[]; parentIndex: number; activePath?: ActivePathEntry[] },
): EditPlan | EditRefusal {
  const { shown, parentIndex } = place;
  const parentAssistant = resolveParentAssistantForMidEdit(raw, shown, parentIndex);
  if (!parentAssistant) return 'unresolved';
  // The parent is found by position, and another device may have switched to another answer there.
  const shownId = shown[parentIndex]?.nodeId;
  if (shownId && shownId !== parentAssistant.nodeId && findNodeInDialog(raw.dialog, shownId)) return 'unresolved';
  const branchIndex = resolveNextUserBranchIndex(parentAssistant);
  if (isUserBranchLimitReached(branchIndex)) return 'limitReached';

  const userMessage = buildEditedUserMessageForSend({
    ...version,
    branchIndex,
    parentAssistant,
    parentAssistantIndex: parentIndex,
  });
  if (!userMessage) return 'unresolved';
  const activePath = mergeActivePathForUserEdit(place.activePath, userMessage.targetNodeId, branchIndex);
  const operation = buildEditOperation({ userMessage, activePath, targetMessageIndex: parentIndex });
  return operation ? { userMessage, operation, branchContextOverride: activePath && { activePath } } : 'unresolved';
}
