import { storedBranchTotal } from '@/core/dialog/branchMetadata';
import { nodeList, walkNodes } from '@/core/dialog/dialogTree';
import type { ConversationBranchFields, DialogNode, RawDialog } from '@/core/dialog/types';
import { asRecord, finiteNumber } from '@/core/values/narrow';
import type { WarningLog } from './types';

export type DialogMergeFallbackReason =
  | 'single_root_storage'
  | 'empty_incoming_dialog'
  | 'storage_has_fewer_roots_than_client_claimed'
  | 'incoming_branch_shrink';

export type DialogMergeResult =
  | { merged: true; payload: RawDialog }
  | { merged: false; payload: RawDialog; fallbackReason: DialogMergeFallbackReason };

const SHRINK_GUARD_MIN_MESSAGES = 2;
const SHRINK_GUARD_SHARE = 0.5;
const LOG_TAG = '[mergeWithStoredRawDialog]';

/** Whether storage holds other versions of the first message, which a plain save would wipe out. */
export function conversationNeedsBranchedDialogMerge(conversation: ConversationBranchFields): boolean {
  const activeIndex = finiteNumber(conversation.activeDialogIndex) ?? 0;
  return storedBranchTotal(conversation.dialogBranchMetadata) > 1 || activeIndex > 0;
}

export function getClientLastKnownRootCount(conversation: ConversationBranchFields): number | undefined {
  return storedBranchTotal(conversation.dialogBranchMetadata) || undefined;
}

function findReplaceIndex(stored: RawDialog, incomingRoot: DialogNode, activeIndex: number | undefined): number {
  const roots = nodeList(stored.dialog);
  const sameRootIndex = incomingRoot.nodeId ? roots.findIndex((root) => root?.nodeId === incomingRoot.nodeId) : -1;
  if (sameRootIndex >= 0) return sameRootIndex;
  const index = Math.trunc(finiteNumber(activeIndex) ?? finiteNumber(stored.activeDialogIndex) ?? 0);
  return Math.min(Math.max(index, 0), roots.length - 1);
}

function countMessages(root: DialogNode | undefined): number {
  return root ? [...walkNodes([root])].length : 0;
}

/**
 * Puts the one root that the client holds in the place of a stored root and keeps the others.
 * Ask `resolveDialogToWrite` what to save: the payload of a refused merge would wipe out the stored branches.
 */
export function mergeWithStoredRawDialog(
  stored: RawDialog,
  payload: RawDialog,
  activeIndex?: number,
  { clientClaimedRootCount, warn }: { clientClaimedRootCount?: number; warn?: WarningLog } = {},
): DialogMergeResult {
  const refuse = (fallbackReason: DialogMergeFallbackReason) => ({ merged: false, payload, fallbackReason }) as const;
  const storedRoots = nodeList(stored.dialog);
  const incomingRoots = nodeList(payload.dialog);
  const [incomingRoot] = incomingRoots;
  if (storedRoots.length <= 1) return refuse('single_root_storage');
  if (!incomingRoot) return refuse('empty_incoming_dialog');

  const claimedRootCount = clientClaimedRootCount ?? storedBranchTotal(payload.dialogBranchMetadata);
  if (claimedRootCount > storedRoots.length) {
    warn?.(`${LOG_TAG} Storage has fewer roots than client claimed; skipping merge`, {
      storedRootCount: storedRoots.length,
      claimedRootCount,
    });
    return refuse('storage_has_fewer_roots_than_client_claimed');
  }
  if (incomingRoots.length > 1) {
    warn?.(`${LOG_TAG} Multi-root incoming dialog in branched merge path; using first root only`, {
      incomingRootCount: incomingRoots.length,
    });
  }

  const replaceIndex = findReplaceIndex(stored, incomingRoot, activeIndex);
  const storedCount = countMessages(storedRoots[replaceIndex]);
  const incomingCount = countMessages(incomingRoot);
  if (storedCount > SHRINK_GUARD_MIN_MESSAGES && incomingCount < storedCount * SHRINK_GUARD_SHARE) {
    warn?.(`${LOG_TAG} Incoming branch has significantly fewer messages than stored; skipping merge`, {
      replaceIndex,
      storedCount,
      incomingCount,
    });
    return refuse('incoming_branch_shrink');
  }

  return {
    merged: true,
    payload: {
      ...stored,
      ...payload,
      dialog: storedRoots.map((root, index) => (index === replaceIndex ? incomingRoot : root)),
      activeDialogIndex: replaceIndex,
      dialogBranchMetadata: {
        ...asRecord(stored.dialogBranchMetadata),
        ...asRecord(payload.dialogBranchMetadata),
        totalBranches: storedRoots.length,
      },
    },
  };
}

/** The merged document, or the incoming one when storage has no other branch to lose. Null: write nothing. */
export function resolveDialogToWrite(result: DialogMergeResult): RawDialog | null {
  return result.merged || result.fallbackReason === 'single_root_storage' ? result.payload : null;
}
