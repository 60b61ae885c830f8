/** An edited message becomes a new branch beside the old one. Nothing is stored before the privacy gate has passed. */
import { fetchRawDialog, fetchRawDialogForWrite, putRawDialog } from '@/api/storage/conversations';
import { queueDialogWrite } from '@/api/storage/conversationWrites';
import { patchCachedConversation } from '@/api/storage/patchCachedConversation';
import { flushBranchingQueue } from '@/api/streaming/chatEndpoints';
import { executeSend } from '@/chat/send/executeSend';
import { filesToSend } from '@/chat/send/filesToSend';
import { passPrivacyGate, withOrvaneResult } from '@/chat/send/privacyGate';
import { refuseWhileAnswering, rethrowAs } from '@/chat/send/sendGuard';
import { takeOutOfComposer, type TakenContent } from '@/chat/send/takenContent';
import { isOpen, requestSync, shownMessagesOf } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { viewRequests } from '@/chat/state/screenState';
import { planLaterEdit, planRootEdit, type EditPlan, type EditRefusal } from '@/core/chat-turn/planEdit';
import { resolveBranchContextForSend } from '@/core/dialog/branching/branchContext';
import {
  buildOptimisticMessagesForEdit,
  resolveParentAssistantIndexForUserEdit,
  type Edit,
} from '@/core/dialog/branching/editOperation';
import { MAX_USER_BRANCHES } from '@/core/dialog/branchLimits';
import { nodeList } from '@/core/dialog/dialogTree';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { translate } from '@/i18n/translate';
import { crypto } from '@/platform/crypto/crypto';

type NewVersion = Omit<Edit, 'branchIndex'>;

function unlessRefused<Plan extends object>(plan: Plan | EditRefusal): Plan {
  if (plan === 'limitReached') throw new Error(translate('common.chat.turn.maxEdits', { max: MAX_USER_BRANCHES }));
  if (plan === 'unresolved') throw new Error(translate('common.chat.errors.editTreeResolveFailed'));
  return plan;
}

/** A PUT that failed may have arrived all the same. Sending the edit again would then store it twice. */
async function wasStoredAfterAll(conversationId: string, { nodeId }: ChatMessage): Promise<boolean> {
  const raw = await fetchRawDialog(conversationId).catch(() => requestSync(conversationId));
  return nodeList(raw?.dialog).some((root) => root.nodeId === nodeId);
}

/** The server adds no first message by itself: the client stores it, then asks for its answer. */
async function storeRootBranch(conversationId: string, version: NewVersion): Promise<EditPlan> {
  const { dialog, ...plan } = await queueDialogWrite(conversationId, async () => {
    const planned = unlessRefused(planRootEdit(await fetchRawDialogForWrite(conversationId), version));
    await putRawDialog(conversationId, planned.dialog).catch(async (error: unknown) => {
      if (!(await wasStoredAfterAll(conversationId, planned.userMessage))) throw error;
    });
    return planned;
  }).catch(rethrowAs(translate('common.chat.turn.editSaveFailed')));

  const { activeDialogIndex, dialogBranchMetadata } = dialog;
  patchCachedConversation(conversationId, { activeDialogIndex, dialogBranchMetadata });
  return plan;
}

export async function sendEdit(
  conversationId: string,
  originalUser: ChatMessage,
  taken: TakenContent,
  model: ModelEntry,
): Promise<void> {
  const version = { content: taken.text, originalUser, metadata: { id: crypto.randomUuid(), modelId: model.id } };
  const shown = shownMessagesOf(conversationId);
  // The message is looked up only now, since a branch switch or a read may have moved it, or put another
  // message in its place.
  const messageIndex = shown.findIndex((message) =>
    message.nodeId ? message.nodeId === originalUser.nodeId : message === originalUser,
  );
  if (messageIndex < 0) throw new Error(translate('common.chat.turn.editedMessageNotShown'));
  const parentIndex = resolveParentAssistantIndexForUserEdit(shown, messageIndex);

  let laterEdit: EditPlan | undefined;
  if (parentIndex >= 0) {
    const raw = await fetchRawDialog(conversationId).catch(rethrowAs(translate('common.chat.turn.branchesLoadFailed')));
    const { activePath } = resolveBranchContextForSend(cachedConversation(conversationId));
    laterEdit = unlessRefused(planLaterEdit(raw, version, { shown, parentIndex, activePath }));
  }

  const clearance = await passPrivacyGate(taken);
  if (!clearance) return;
  refuseWhileAnswering(conversationId);
  const attached = filesToSend(taken);
  const plan = laterEdit ?? (await storeRootBranch(conversationId, { ...version, files: attached.files }));
  await flushBranchingQueue(conversationId);
  if (taken.sessionEnded.aborted) return;

  const { result, isConfirmed } = clearance;
  const userMessage = withOrvaneResult({ ...plan.userMessage, ...attached }, result, originalUser.content);
  const nextMessages = buildOptimisticMessagesForEdit(shown, parentIndex, userMessage);
  takeOutOfComposer(taken, conversationId);
  // The list doesn't go to a new answer by itself while it is far from its end, as it is at an earlier message.
  if (isOpen(conversationId)) viewRequests.emit('jumpToEnd');
  await executeSend({ ...plan, conversationId, userMessage, model, nextMessages, isConfirmed });
}
