import { saveBranchSwitch } from '@/api/storage/conversations';
import { queueDialogWrite } from '@/api/storage/conversationWrites';
import { adoptStoredConversation } from '@/chat/answer/followStorage';
import { goOnWithoutUnsentMessage } from '@/chat/drafts/unsentMessages';
import { dropEntryIfIdle, entryOf, isOpen, lookRequests, requestLook, updateEntry } from '@/chat/state/chatEntries';
import { sessionSignal } from '@/api/session/sessionSignal';
import { hasOutgoingMessage, setScreenState, viewRequests } from '@/chat/state/screenState';
import type { BranchChange, BranchNavigatorPlacement } from '@/core/dialog/types';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { useAppStore } from '@/state/useAppStore';

const MIN_GAP_MS = 300;

let lastBranchSwitchAtMs = 0;

async function switchBranch(conversationId: string, change: BranchChange): Promise<void> {
  const sessionEnded = sessionSignal();
  updateEntry(conversationId, { isSwitchingBranch: true });
  setScreenState({ branchSwitchError: null });
  try {
    await queueDialogWrite(conversationId, async () => {
      const turnBefore = entryOf(conversationId)?.turn;
      const stored = await saveBranchSwitch(conversationId, change);
      // A turn that began meanwhile brings the stored version with its own check.
      if (sessionEnded.aborted || entryOf(conversationId)?.turn !== turnBefore) return;
      // A refused edit is a branch of its own, which would hide the chosen one.
      if (entryOf(conversationId)?.unsent?.args.operation) goOnWithoutUnsentMessage(conversationId);
      // What was awaited or has failed belongs to the branch that is left.
      updateEntry(conversationId, { failure: undefined });
      adoptStoredConversation(conversationId, stored);
      if (isOpen(conversationId)) viewRequests.emit('jumpToEnd');
    });
  } catch (error) {
    const branchSwitchError = failureText(error, translate('common.chat.turn.branchSwitchFailed'));
    if (!sessionEnded.aborted && isOpen(conversationId)) setScreenState({ branchSwitchError });
    // The PUT may have been stored although it, or the read after it, failed.
    requestLook(conversationId);
  }
  if (sessionEnded.aborted) return;
  updateEntry(conversationId, { isSwitchingBranch: false });
  dropEntryIfIdle(conversationId);
  lookRequests.emit(conversationId);
}

/** Handles a tap on a branch navigator. The choice is stored first; the list shows it once storage does. */
export async function handleBranchChange(placement: BranchNavigatorPlacement, branchIndex: number): Promise<void> {
  const conversationId = useAppStore.getState().activeConversationId;
  if (!conversationId || entryOf(conversationId)?.isSwitchingBranch || hasOutgoingMessage(conversationId)) return;
  if (Date.now() - lastBranchSwitchAtMs < MIN_GAP_MS) return;
  lastBranchSwitchAtMs = Date.now();

  const { branchType, isRootLevel, ownerNodeId: parentNodeId } = placement;
  await switchBranch(conversationId, { branchIndex, branchType, isRootLevel, parentNodeId });
}
