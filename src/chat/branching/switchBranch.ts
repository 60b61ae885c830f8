import { sessionSignal } from '@/api/session/sessionSignal';
import { saveBranchSwitch } from '@/api/storage/conversations';
import { queueDialogWrite } from '@/api/storage/conversationWrites';
import { adoptStoredConversation } from '@/chat/answer/applyStoredMessages';
import { resumeOwnEdit } from '@/chat/branching/editMode';
import { setUnsentAside } from '@/chat/outbox/outbox';
import {
  dropEntryIfIdle,
  entryOf,
  isAnswering,
  isOpen,
  lastUnsentOf,
  requestSync,
  shownMessagesOf,
  syncRequests,
  updateEntry,
} from '@/chat/state/chatEntries';
import { setScreenState, viewRequests } from '@/chat/state/screenState';
import { hasOutgoingMessage } from '@/chat/state/sendFlows';
import type { BranchChange, BranchNavigatorPlacement } from '@/core/dialog/types';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { listenOnlyTo } from '@/speech/speechPlayback';
import { useAppStore } from '@/state/useAppStore';

const MIN_GAP_MS = 300;

let lastBranchSwitchAtMs = -Infinity;

/**
 * Stores the choice and shows what is stored then. The chat refuses to send only while this runs, not while the choice
 * waits in the queue.
 */
async function storeChoice(conversationId: string, ownerNodeId: string, change: BranchChange, total: number) {
  const sessionEnded = sessionSignal();
  updateEntry(conversationId, { branchSwitch: { ownerNodeId, isWriting: true } });
  try {
    const stored = await saveBranchSwitch(conversationId, change);
    if (sessionEnded.aborted) return;
    // A refused edit is a branch of its own, which would hide the chosen one.
    if (lastUnsentOf(entryOf(conversationId))?.args.operation) setUnsentAside(conversationId);
    // What was awaited or has failed belongs to the branch that is left.
    updateEntry(conversationId, { failure: undefined });
    adoptStoredConversation(conversationId, stored);
    if (!isOpen(conversationId)) return;
    void resumeOwnEdit();
    listenOnlyTo(shownMessagesOf(conversationId));
    announcer.announce(translate('common.chat.branch.counter', { current: change.branchIndex + 1, total }));
    viewRequests.emit('jumpToEnd');
  } finally {
    if (!sessionEnded.aborted) updateEntry(conversationId, { branchSwitch: { ownerNodeId, isWriting: false } });
  }
}

async function switchBranch(conversationId: string, ownerNodeId: string, change: BranchChange, total: number) {
  const sessionEnded = sessionSignal();
  const turnBefore = entryOf(conversationId)?.turn;
  updateEntry(conversationId, { branchSwitch: { ownerNodeId, isWriting: false } });
  setScreenState({ sendError: null });
  try {
    await queueDialogWrite(conversationId, async () => {
      // A message that was sent meanwhile, and its answer, would leave the screen.
      if (entryOf(conversationId)?.turn === turnBefore) await storeChoice(conversationId, ownerNodeId, change, total);
    });
  } catch (error) {
    const sendError = failureText(error, translate('common.chat.turn.branchSwitchFailed'));
    if (!sessionEnded.aborted && isOpen(conversationId)) setScreenState({ sendError });
    // The PUT may have been stored although it, or the read after it, failed.
    requestSync(conversationId);
  }
  if (sessionEnded.aborted) return;
  updateEntry(conversationId, { branchSwitch: undefined });
  dropEntryIfIdle(conversationId);
  syncRequests.emit(conversationId);
}

/** Handles a tap on a branch navigator. The choice is stored first; the list shows it once storage does. */
export async function handleBranchChange(placement: BranchNavigatorPlacement, branchIndex: number): Promise<void> {
  const conversationId = useAppStore.getState().activeConversationId;
  const entry = entryOf(conversationId);
  if (!conversationId || !entry || entry.branchSwitch || isAnswering(entry) || hasOutgoingMessage(conversationId))
    return;
  if (performance.now() - lastBranchSwitchAtMs < MIN_GAP_MS) return;
  lastBranchSwitchAtMs = performance.now();

  const { branchType, isRootLevel, ownerNodeId: parentNodeId, state } = placement;
  const change = { branchIndex, branchType, isRootLevel, parentNodeId };
  await switchBranch(conversationId, parentNodeId, change, state.totalBranches);
}
