import { fetchStreamingStatus } from '@/api/streaming/chatEndpoints';
import { makeStreamCallbacks } from '@/chat/answer/makeStreamCallbacks';
import { completedAtMs, reconcileCompletedTurn } from '@/chat/answer/reconcileCompletedTurn';
import { closeTurn, openTurn } from '@/chat/answer/turnLifetime';
import { entryOf, isOpen, shownMessagesOf } from '@/chat/state/chatEntries';
import { sessionSignal } from '@/api/session/sessionSignal';
import { cachedConversation } from '@/chat/state/conversationCache';
import { modelContext } from '@/chat/state/portalData';
import { screenState } from '@/chat/state/screenState';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { shouldSkipAutoResumeAfterCompletion } from '@/core/chat-turn/completionChecks';
import { withoutStoppedAnswer } from '@/core/chat-turn/interruptedAnswers';
import {
  resolveConversationModelId,
  shouldBlockNonUserFallbackFromAutoModel,
} from '@/core/models/resolveConversationModelId';
import { isLiveStatus, streamingStatusText } from '@/core/streaming/streamingStatus';
import { useAppStore } from '@/state/useAppStore';

let latestCheck = 0;

function isAtRest(conversationId: string): boolean {
  if (!isOpen(conversationId) || chatStreaming.isStreamingActiveConversation(conversationId)) return false;
  return !shouldSkipAutoResumeAfterCompletion({
    conversationId,
    pendingOptimisticConversationId: entryOf(conversationId)?.isPending ? conversationId : null,
    recentlyCompletedAtMs: completedAtMs.get(conversationId),
  });
}

function selectModelUnlessPicked(modelId: string | undefined): void {
  const { selectedChatModelId, setSelectedChatModelId } = useAppStore.getState();
  if (!modelId || modelId === selectedChatModelId || screenState().hasPickedModel) return;
  if (!shouldBlockNonUserFallbackFromAutoModel(modelId, selectedChatModelId, false)) setSelectedChatModelId(modelId);
}

function resume(conversationId: string, modelId: string | undefined): void {
  // A stop that didn't reach the server has left the beginning of this very answer.
  const turn = openTurn(
    { conversationId, modelId },
    { messages: withoutStoppedAnswer(shownMessagesOf(conversationId)) },
  );
  void chatStreaming.resumeStreaming(conversationId, makeStreamCallbacks(turn));
}

/** The turn ended between the read of the conversation and that of its status, or its answer isn't stored yet. */
async function fetchMissedAnswer(conversationId: string): Promise<void> {
  const entry = entryOf(conversationId);
  if (!entry) return;
  const asked = withoutStoppedAnswer(entry.messages);
  // A turn that the screen has followed to its end has had its check, unless a stop came just too late for it.
  const wasChecked = entry.turn !== undefined && asked === entry.messages;
  if (wasChecked || asked.at(-1)?.role !== 'user') return;
  const turn = openTurn({ conversationId }, {});
  await reconcileCompletedTurn(turn, asked).finally(() => closeTurn(turn));
}

/** Selects the open conversation's model, and picks up an answer that the server is still writing. */
export async function resumeOnOpen(conversationId: string): Promise<void> {
  const check = ++latestCheck;
  const sessionEnded = sessionSignal();
  if (!cachedConversation(conversationId)) return;

  // Also while it is answering: the selection is still that of the chat which was left.
  const modelId = resolveConversationModelId(modelContext(conversationId));
  selectModelUnlessPicked(modelId);
  if (!isAtRest(conversationId)) return;

  const status = await fetchStreamingStatus(conversationId, sessionEnded).catch(() => null);
  if (check !== latestCheck || sessionEnded.aborted || !isAtRest(conversationId)) return;
  if (isLiveStatus(status?.status)) resume(conversationId, modelId);
  else if (streamingStatusText(status)) await fetchMissedAnswer(conversationId);
}
