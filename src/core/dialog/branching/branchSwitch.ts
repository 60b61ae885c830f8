import { findNodeInDialog, nodeList } from '@/core/dialog/dialogTree';
import type { BranchChange, RawDialog } from '@/core/dialog/types';
import { trimmedText } from '@/core/values/narrow';

export type BranchSwitchStorage<Reloaded> = {
  loadRawDialog: (conversationId: string) => Promise<RawDialog>;
  putRawDialog: (conversationId: string, raw: RawDialog) => Promise<unknown>;
  loadConversation: (conversationId: string) => Promise<Reloaded>;
};

function isPositionIn(list: readonly unknown[], index: number): boolean {
  return Number.isInteger(index) && index >= 0 && index < list.length;
}

/**
 * Makes another alternative the active one. Below the root the owner node is changed in place and shared with the
 * given document: hand in a document of your own, never a cached one.
 */
export function applyBranchIndexInRawDialog(raw: RawDialog, change: BranchChange): RawDialog {
  const { branchIndex } = change;
  const dialog = [...nodeList(raw.dialog)];
  const changed = { ...raw, dialog, last_modified_timestamp: new Date().toISOString() };

  if (change.isRootLevel) {
    if (!isPositionIn(dialog, branchIndex)) throw new Error('Invalid root branch index');
    if (!trimmedText(dialog[branchIndex]?.text)) throw new Error('Cannot switch to an empty root branch');
    return { ...changed, activeDialogIndex: branchIndex };
  }

  const owner = findNodeInDialog(dialog, change.parentNodeId);
  if (!owner) throw new Error('Branch parent node not found in dialog tree');
  if (!isPositionIn(nodeList(owner.response), branchIndex)) throw new Error('Invalid branch index for parent node');
  if (change.branchType === 'user') owner.activeUserBranchIndex = branchIndex;
  else owner.activeAssistantBranchIndex = branchIndex;
  return changed;
}

/** Saves the whole document and takes no lock: the caller keeps other writers away until it is done. */
export async function runBranchSwitch<Reloaded>(
  conversationId: string,
  change: BranchChange,
  storage: BranchSwitchStorage<Reloaded>,
): Promise<Reloaded> {
  const raw = await storage.loadRawDialog(conversationId);
  await storage.putRawDialog(conversationId, applyBranchIndexInRawDialog(raw, change));
  return storage.loadConversation(conversationId);
}
