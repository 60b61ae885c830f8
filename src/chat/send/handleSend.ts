/** The send flow runs from the tap on "Send" to `executeSend`. An edit continues in `sendEdit`. */
import { sendEdit } from '@/chat/branching/sendEdit';
import { isOpen, shownMessagesOf } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { awaitInitialQueries, modelOfChat } from '@/chat/state/portalData';
import { setScreenState, showNotice, viewRequests } from '@/chat/state/screenState';
import { sendFlowOf, updateSendFlow } from '@/chat/state/sendFlows';
import { composerText, currentVisit } from '@/chat/state/visit';
import { composerUploads } from '@/composer/composerUploads';
import { generateNodeId } from '@/core/dialog/nodeIds';
import { attachMentionsToMessage, buildMentionInputValue } from '@/core/mentions/composerMentions';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { hasSendBlockingAttachments } from '@/core/uploads/attachments';
import { translate } from '@/i18n/translate';
import { crypto } from '@/platform/crypto/crypto';
import { useAppStore } from '@/state/useAppStore';
import { executeSend } from './executeSend';
import { filesToSend } from './filesToSend';
import { becomeConversation, materializeNewConversation } from './newConversation';
import { passPrivacyGate } from './privacyGate';
import { isBusy, refuseWhileAnswering, refuseWhileStopping, runSendFlow } from './sendGuard';
import { takeComposerContent, takeOutOfComposer, type TakenContent } from './takenContent';

function buildUserMessage(taken: TakenContent, model: ModelEntry): ChatMessage {
  const message: ChatMessage = {
    role: 'user',
    content: buildMentionInputValue(taken.text, taken.mentions).plainText,
    nodeId: generateNodeId(),
    ...filesToSend(taken),
    metadata: { id: crypto.randomUuid(), modelId: model.id },
  };
  return attachMentionsToMessage(message, taken.mentions);
}

async function sendNewMessage(taken: TakenContent, model: ModelEntry): Promise<void> {
  const clearance = await passPrivacyGate(taken);
  const isWithdrawn = () => sendFlowOf(taken.conversationId)?.isWithdrawn === true;
  if (!clearance || isWithdrawn()) return;
  // While the preview waited, the text was deleted, or opened as a draft of its own.
  if (clearance.isConfirmed && isOpen(taken.conversationId) && !composerText().trim()) return;
  refuseWhileAnswering(taken.conversationId);

  const conversationId = taken.conversationId ?? (await materializeNewConversation());
  if (taken.sessionEnded.aborted || isWithdrawn()) return;
  const message = buildUserMessage(taken, model);
  if (!taken.conversationId) becomeConversation(conversationId);

  const { result, isConfirmed } = clearance;
  const userMessage = result ? { ...message, orvaneMetadata: result } : message;
  takeOutOfComposer(taken, conversationId);
  const nextMessages = [...shownMessagesOf(conversationId), userMessage];
  await executeSend({ conversationId, userMessage, model, nextMessages, isConfirmed });
}

async function sendCurrentComposer(conversationId: string | null): Promise<void> {
  if (!composerText().trim() || isBusy(conversationId)) return;
  if (hasSendBlockingAttachments(composerUploads.getAttachments())) {
    viewRequests.emit('showBlockingFile');
    return showNotice(translate('common.chat.uploads.waitBeforeSend'));
  }
  refuseWhileStopping(conversationId);

  const taken = takeComposerContent(conversationId);
  const { pickedModelId: picked } = useAppStore.getState();
  setScreenState({ sendError: null });
  updateSendFlow(conversationId, { isInComposer: true });
  await awaitInitialQueries(conversationId);
  if (taken.sessionEnded.aborted) return;

  // Only the chat itself names its model. While the chat is unread, the default must not take that model's place.
  const isUnread = conversationId && !cachedConversation(conversationId) && !shownMessagesOf(conversationId).length;
  if (isUnread && !picked) throw new Error(translate('common.chat.turn.loadFailed'));
  const { entry: model } = modelOfChat(conversationId, { picked });
  if (!model) throw new Error(translate('common.chat.turn.modelsFailed'));

  if (taken.editTarget && conversationId) await sendEdit(conversationId, taken.editTarget.message, taken, model);
  else await sendNewMessage(taken, model);
}

export async function handleSend(): Promise<void> {
  const visit = currentVisit();
  if (visit) await runSendFlow(visit.conversationId, () => sendCurrentComposer(visit.conversationId));
}
