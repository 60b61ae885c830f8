import { isUserBranchLimitReached } from '@/core/dialog/branchLimits';
import { nodeList } from '@/core/dialog/dialogTree';
import { ROOT_PARENT_ID } from '@/core/dialog/nodeIds';
import type { DialogNode, RawDialog } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';

export type RootEdit = Pick<ChatMessage, 'content' | 'nodeId' | 'userBranchInfo' | 'files'>;

/** Adds a version of the first message and makes it the active one. Null when there is no room for another. */
export function buildRawDialogAfterRootEdit(
  raw: RawDialog,
  edit: RootEdit,
): { raw: RawDialog; branchIndex: number } | null {
  const roots = nodeList(raw.dialog);
  const branchIndex = roots.length;
  if (isUserBranchLimitReached(branchIndex)) return null;

  const now = new Date().toISOString();
  const root: DialogNode = {
    type: 'user',
    text: edit.content,
    nodeId: edit.nodeId,
    parentNodeId: ROOT_PARENT_ID,
    timestamp: now,
    userBranchInfo: edit.userBranchInfo,
    response: [],
  };
  if (edit.files?.length) root.files = edit.files;
  return {
    raw: {
      ...raw,
      dialog: [...roots, root],
      activeDialogIndex: branchIndex,
      dialogBranchMetadata: {
        totalBranches: branchIndex + 1,
        createdAt: raw.dialogBranchMetadata?.createdAt ?? now,
        lastBranchedAt: now,
      },
      last_modified_timestamp: now,
    },
    branchIndex,
  };
}
