import { fetchConversation, fetchRawDialog } from '@/api/storage/conversations';
import { normalizeStoredConversation } from '@/api/storage/normalizeStoredConversation';
import { completionCheckOf } from '@/chat/answer/reconcileCompletedTurn';
import { startTurn } from '@/chat/answer/startTurn';
import { openTurn } from '@/chat/answer/turnLifetime';
import { storeConversationModel } from '@/chat/choices/storeConversationModel';
import { noteAsked } from '@/chat/media/askedQuestions';
import { noteSending } from '@/chat/outbox/outbox';
import { beginPluginDetection, buildSendChatRequest } from '@/chat/request/buildSendChatRequest';
import { entryOf, isOpen } from '@/chat/state/chatEntries';
import { cacheConversation, cachedConversation } from '@/chat/state/conversationCache';
import { setScreenState } from '@/chat/state/screenState';
import { optimisticSettingsFields } from '@/core/chat-settings/conversationFields';
import type { ChatSendRequest, SendArgs } from '@/core/chat-turn/requestTypes';
import { answerIds, endedAnswersTo } from '@/core/chat-turn/storedAnswers';
import type { Conversation } from '@/core/conversations/types';
import { resolveBranchContextForSend, resolveBranchContextForSendFromRaw } from '@/core/dialog/branching/branchContext';
import type { BranchContext, RawDialog } from '@/core/dialog/types';
import { clearDraftStateOnConversation } from '@/core/drafts/conversationDraftState';
import { autoDetectChipPluginIds } from '@/core/tools/autoDetectChip';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { clearParkedDraftState } from '@/state/drafts/parkedDrafts';

function newRecord(conversationId: string): Conversation {
  return {
    ...normalizeStoredConversation({ title: 'New Conversation' }, conversationId),
    ...optimisticSettingsFields(useChatSettingsStore.getState().get(conversationId)),
    isStandIn: !entryOf(conversationId)?.isUnlisted,
  };
}

function cacheOptimisticRecord({ conversationId, model, userMessage, nextMessages: messages }: SendArgs): void {
  void clearParkedDraftState(conversationId, userMessage.content);
  const record = clearDraftStateOnConversation(cachedConversation(conversationId) ?? newRecord(conversationId));
  cacheConversation(conversationId, { ...record, model, messages, last_modified_timestamp: new Date().toISOString() });
}

function readRawDialog(conversationId: string): Promise<RawDialog | undefined> {
  return fetchRawDialog(conversationId).catch((error: unknown) => {
    logWarning('executeSend', 'raw activePath resolution failed', error);
    return undefined;
  });
}

async function resolveBranchContext(
  stored: Conversation | undefined,
  readRaw: () => Promise<RawDialog | undefined>,
): Promise<BranchContext | undefined> {
  const context = resolveBranchContextForSend(stored);
  if (context.activePath) return context;
  const raw = await readRaw();
  return raw && resolveBranchContextForSendFromRaw(raw, stored);
}

/**
 * An edit's operation names its place in the tree. A plain send goes behind what is stored now, which another
 * device may have changed.
 */
async function buildRequest(args: SendArgs): Promise<ChatSendRequest> {
  const { conversationId, operation } = args;
  // The answer before this message may not be stored yet, and the message has to go behind it.
  await completionCheckOf(conversationId);
  const cached = cachedConversation(conversationId);
  if (operation) return buildSendChatRequest({ ...args, conversation: cached });

  // The cached copy nearly always tells what else will be needed, so these run beside the read and not after it.
  const detection = beginPluginDetection({ ...args, conversation: cached });
  const earlyRaw = resolveBranchContextForSend(cached).activePath ? undefined : readRawDialog(conversationId);
  const stored = await fetchConversation(conversationId).catch((error: unknown) => {
    logWarning('executeSend', 'authoritative conversation fetch failed', error);
    return cached;
  });
  const branchContextOverride = await resolveBranchContext(stored, () => earlyRaw ?? readRawDialog(conversationId));
  const earlyDetection = await detection;
  // What was read may lack a choice of plugins that was made since.
  const pluginSelection = cachedConversation(conversationId)?.pluginSelection;
  const isNewer = pluginSelection && pluginSelection !== cached?.pluginSelection;
  const conversation = stored && isNewer ? { ...stored, pluginSelection } : stored;
  return buildSendChatRequest({ ...args, conversation, branchContextOverride, earlyDetection });
}

/** Shows the message at once, before the first `await`, and resolves when its request is handed to the controller. */
export async function executeSend(args: SendArgs, { isStored = false } = {}): Promise<void> {
  const { conversationId, model, userMessage: question } = args;

  const stored = isStored ? (cachedConversation(conversationId)?.messages ?? []) : [];
  const earlierAnswerIds = answerIds(endedAnswersTo(stored, question));
  const start = { conversationId, modelId: model.id, question, earlierAnswerIds, send: args };
  noteSending(args, { isTaken: isStored });
  if (isStored) noteAsked(conversationId, question, earlierAnswerIds);
  const turn = openTurn(start);
  cacheOptimisticRecord(args);
  storeConversationModel(conversationId, model);

  async function buildAndAnnounceRequest(): Promise<ChatSendRequest> {
    const request = await buildRequest(args);
    if (isOpen(conversationId)) setScreenState({ autoDetectedPluginIds: autoDetectChipPluginIds(request) });
    return request;
  }
  await startTurn(turn, buildAndAnnounceRequest, translate('common.chat.turn.sendFailed'));
}
