/**
 * A regenerate streams a further answer to the same question into the old one's place. It leaves the composer
 * alone.
 */
import { sessionSignal } from '@/api/session/sessionSignal';
import { fetchRawDialog } from '@/api/storage/conversations';
import { flushBranchingQueue } from '@/api/streaming/chatEndpoints';
import { completionCheckOf } from '@/chat/answer/reconcileCompletedTurn';
import { startTurn } from '@/chat/answer/startTurn';
import { openTurn } from '@/chat/answer/turnLifetime';
import { keepPickedModel } from '@/chat/choices/pickedModel';
import { buildSendChatRequest } from '@/chat/request/buildSendChatRequest';
import { rereadPrivacyMode } from '@/chat/send/privacyGate';
import { refuseWhileStopping, runSendFlow } from '@/chat/send/sendGuard';
import { entryOf, isAnswerDue, shownMessagesOf } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { awaitInitialQueries } from '@/chat/state/portalData';
import { setScreenState } from '@/chat/state/screenState';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { planRegenerate, type RegeneratePlan } from '@/core/chat-turn/planRegenerate';
import { regenerationOf } from '@/core/chat-turn/regeneration';
import { withModel } from '@/core/chat-turn/withModel';
import { resolveBranchContextForSend } from '@/core/dialog/branching/branchContext';
import { canRegenerateAssistantMessage } from '@/core/dialog/branching/regenerateLookups';
import { MAX_ASSISTANT_BRANCHES } from '@/core/dialog/branchLimits';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { logWarning } from '@/platform/log';
import { useAppStore } from '@/state/useAppStore';

function isReady(conversationId: string | null, answer: ChatMessage): boolean {
  if (entryOf(conversationId)?.branchSwitch) return false;
  if (!chatStreaming.isStreamingActiveConversation(conversationId) && canRegenerateAssistantMessage(answer))
    return true;
  setScreenState({ sendError: translate('common.chat.errors.regenerateNotReady') });
  return false;
}

/** The "Regenerate" action first opens the model picker. */
export function handleRegenerate(answer: ChatMessage): void {
  if (isReady(useAppStore.getState().activeConversationId, answer)) {
    setScreenState({ sheet: 'modelPicker', regenerateMessage: answer });
  }
}

async function findPlace(conversationId: string, tapped: ChatMessage): Promise<RegeneratePlan> {
  let readFailure: string | undefined;
  const raw = await fetchRawDialog(conversationId).catch((error: unknown) => {
    logWarning('ChatScreen', 'fetchRawDialog for regenerate failed, using flat list', error);
    readFailure = failureText(error, translate('common.chat.turn.regenerateLoadFailed'));
    return undefined;
  });
  const shownBranchContext = resolveBranchContextForSend(cachedConversation(conversationId));
  const entry = entryOf(conversationId);
  const due = isAnswerDue(entry) ? entry?.awaited : undefined;
  const plan = planRegenerate(tapped, { raw, shown: shownMessagesOf(conversationId), shownBranchContext, due });
  if (typeof plan === 'object') return plan;

  const refusals = {
    limitReached: translate('common.chat.errors.maxAssistantBranches', { max: MAX_ASSISTANT_BRANCHES }),
    noQuestion: readFailure ?? translate('common.chat.turn.regenerateNoQuestion'),
    noOperation: translate('common.chat.turn.regenerateNeedsReload'),
    notStored: translate('common.chat.errors.regenerateNotStored'),
  };
  throw new Error(refusals[plan]);
}

async function regenerate(conversationId: string, tapped: ChatMessage, model: ModelEntry): Promise<void> {
  const sessionEnded = sessionSignal();
  // An answer that isn't stored yet would later pass for the new one.
  await completionCheckOf(conversationId);
  const { answer, question, operation, branchContext, earlierAnswerIds } = await findPlace(conversationId, tapped);
  if (sessionEnded.aborted) return;

  const regeneration = regenerationOf(shownMessagesOf(conversationId), answer, model.id);
  if (!regeneration) throw new Error(translate('common.chat.turn.regenerateNotInList'));

  const start = { conversationId, modelId: model.id, question, earlierAnswerIds, regeneration };
  const turn = openTurn(start);

  async function buildRequest() {
    await Promise.all([
      flushBranchingQueue(conversationId, 'regenerate'),
      awaitInitialQueries(conversationId),
      rereadPrivacyMode(),
    ]);
    return buildSendChatRequest({
      conversationId,
      conversation: cachedConversation(conversationId),
      model,
      userMessage: withModel(question, model),
      operation,
      branchContextOverride: branchContext,
      skipPluginDetect: true,
    });
  }
  await startTurn(turn, buildRequest, translate('common.chat.turn.regenerateFailed'));
}

/** The chosen model also applies to the next messages. The conversation's stored model doesn't change. */
export function handleRegenerateWithModel(answer: ChatMessage, model: ModelEntry): Promise<void> {
  const { activeConversationId: conversationId, setPickedModelId } = useAppStore.getState();
  return runSendFlow(conversationId, async () => {
    if (!conversationId || !isReady(conversationId, answer)) return;
    refuseWhileStopping(conversationId);
    setPickedModelId(model.id);
    keepPickedModel(conversationId, model.id);
    setScreenState({ sendError: null });
    await regenerate(conversationId, answer, model);
  });
}
