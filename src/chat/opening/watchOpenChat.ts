/*
 * Everything that happens to the chat screen without a tap on it: another chat opens, a read arrives, the app is
 * left, the session ends. These listen to the stores themselves, not to React, so that at a switch the composer still
 * holds the content of the chat that is left, and no frame shows it in the next one.
 */
import type { QueryCacheNotifyEvent } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { showRead } from '@/chat/answer/followStorage';
import { completedAtMs } from '@/chat/answer/reconcileCompletedTurn';
import { emptyComposer, loadParkedDraft } from '@/chat/drafts/fillComposer';
import { keepComposer } from '@/chat/drafts/keepComposer';
import { rescueEmptyShell, saveUnsentMessages } from '@/chat/drafts/unsentMessages';
import { entryOf, useChatEntries } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { modelContext } from '@/chat/state/portalData';
import { resetScreenState } from '@/chat/state/screenState';
import { currentVisit, endVisit } from '@/chat/state/visit';
import { clearCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { appState, type AppStatus } from '@/platform/appState/appState';
import { watchOpenChatSettings } from '@/state/chat-settings/watchOpenChatSettings';
import { saveComposerText } from '@/state/persistCurrentComposerDraft';
import { useAppStore } from '@/state/useAppStore';
import { resumeOnOpen } from './resumeOnOpen';
import { enterChat, leaveChat } from './switchChat';

let seenDefaultModelId: string | undefined;

function onActiveConversation(conversationId: string | null): void {
  const visit = currentVisit();
  // Also passes over the new chat's first send, which has moved the visit to its conversation beforehand.
  if (!visit || visit.conversationId === conversationId) return;
  leaveChat(visit);
  enterChat(conversationId);
}

function onCacheEvent(event: QueryCacheNotifyEvent): void {
  if (event.type !== 'updated' || event.action.type !== 'success') return;
  const [kind, id] = event.query.queryKey;
  // Only what the server sent: a record that the app has changed itself may carry an older list.
  const read = kind === 'conversation' && !event.action.manual ? cachedConversation(id) : undefined;
  if (read) showRead(id, read.messages);

  const visit = currentVisit();
  if (!visit?.conversationId) return;
  const { defaultModelId } = modelContext(visit.conversationId);
  const isOpenRecord = kind === 'conversation' && id === visit.conversationId;
  if (isOpenRecord) void loadParkedDraft(visit);
  if (isOpenRecord || kind === queryKeys.models[0] || defaultModelId !== seenDefaultModelId) {
    void resumeOnOpen(visit.conversationId);
  }
  seenDefaultModelId = defaultModelId;
}

function onAppStatus(status: AppStatus): void {
  const visit = currentVisit();
  if (!visit || status === 'active') return;
  keepComposer(visit);
  saveUnsentMessages();
}

function closeVisit(): void {
  saveComposerText();
  endVisit();
  emptyComposer();
}

/** For as long as the chat screen is mounted. Gives the function that ends it. */
export function watchOpenChat(): () => void {
  const stops = [
    watchOpenChatSettings(),
    useAppStore.subscribe((state) => onActiveConversation(state.activeConversationId)),
    queryClient.getQueryCache().subscribe(onCacheEvent),
    appState.subscribe(onAppStatus),
    closeVisit,
  ];
  enterChat(useAppStore.getState().activeConversationId);
  return () => stops.forEach((stop) => stop());
}

onSessionEnd(() => {
  closeVisit();
  // Its texts become the new chat's, which is where the user should find them.
  const { activeConversationId, setActiveConversationId } = useAppStore.getState();
  if (entryOf(activeConversationId)?.isEmptyShell) setActiveConversationId(null);
  for (const conversationId of Object.keys(useChatEntries.getState())) {
    rescueEmptyShell(conversationId, { isSessionOver: true });
    clearCancelReconcilePending(conversationId);
  }
  saveUnsentMessages();

  useChatEntries.setState({}, true);
  completedAtMs.clear();
  resetScreenState();
});
