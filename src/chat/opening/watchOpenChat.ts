/*
 * This file handles what happens to the chat screen without a tap: another chat opens, a read arrives, the app is
 * left, the session ends. It listens to the stores themselves, not to React, so that at a switch the composer still
 * holds the content of the chat that is left, and no frame shows it in the next one.
 */
import type { QueryCacheNotifyEvent } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { onSessionEnd } from '@/api/session/sessionCleanup';
import { applyStoredMessages } from '@/chat/answer/applyStoredMessages';
import { resumeEdit } from '@/chat/branching/editMode';
import { dropDeletedChat } from '@/chat/drafts/dropDeletedChat';
import { emptyComposer, followNewChatDraft, takeInStoredDraft } from '@/chat/drafts/fillComposer';
import { parkComposer, watchAttachments } from '@/chat/drafts/parkComposer';
import { restoreAskedQuestions } from '@/chat/media/askedQuestions';
import { rescueUnlistedChat } from '@/chat/outbox/rescueUnlistedChat';
import { restoreOutbox } from '@/chat/outbox/restoreOutbox';
import { entryOf, isOpen, requestSync, syncRequests, useChatEntries } from '@/chat/state/chatEntries';
import { cachedConversation } from '@/chat/state/conversationCache';
import { resetScreenState, withdrawSendError } from '@/chat/state/screenState';
import { isNewChatSending, useSendFlows, type SendFlows } from '@/chat/state/sendFlows';
import { currentVisit, endVisit } from '@/chat/state/visit';
import { composerUploadsStore } from '@/composer/composerUploads';
import { clearCancelReconcilePending } from '@/core/chat-turn/cancelReconcileMark';
import { appState, type AppStatus } from '@/platform/appState/appState';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { watchOpenChatSettings } from '@/state/chat-settings/watchOpenChatSettings';
import { closeDraft, followOtherTabs, saveComposerText } from '@/state/drafts/openDraft';
import { onChatDeleted } from '@/state/forgetDeletedChat';
import { useAppStore } from '@/state/useAppStore';
import { stopSyncing, watchUnresolved } from './chatSync';
import { enterChat, leaveChat } from './switchChat';

function onActiveConversation(conversationId: string | null): void {
  const visit = currentVisit();
  // This also skips the new chat's first send, which has moved the visit to its conversation beforehand.
  if (!visit || visit.conversationId === conversationId) return;
  leaveChat(visit);
  enterChat(conversationId);
}

/** Without a cached record the screen shows the failure with its own retry. With one, nothing else would read again. */
function onReadFailed(conversationId: string): void {
  if (!isOpen(conversationId) || !cachedConversation(conversationId) || entryOf(conversationId)?.needsSync) return;
  requestSync(conversationId);
}

function onCacheEvent(event: QueryCacheNotifyEvent): void {
  if (event.type !== 'updated') return;
  const [kind, id] = event.query.queryKey;
  if (kind === 'conversation' && event.action.type === 'error') onReadFailed(id);
  if (event.action.type !== 'success') return;

  // Only a read from the server counts: a record that the app has changed itself may carry an older list.
  const read = kind === 'conversation' && !event.action.manual ? cachedConversation(id) : undefined;
  if (!read) return;
  applyStoredMessages(id, read.messages);
  if (id !== currentVisit()?.conversationId) return;
  withdrawSendError('common.chat.turn.loadFailed');
  void takeInStoredDraft(read);
  syncRequests.emit(id);
}

function onAppStatus(status: AppStatus): void {
  const visit = currentVisit();
  if (!visit) return;
  if (status === 'active') {
    void followOtherTabs();
    if (visit.conversationId === null) void followNewChatDraft(visit);
    return;
  }
  saveComposerText();
  parkComposer(visit);
}

/** An edit waits for a send to end, and so does the rescue of a chat that was left meanwhile. */
function onSendFlows(flows: SendFlows, before: SendFlows): void {
  const changed = Object.keys(before).filter((key) => flows[key] !== before[key]);
  // A send that only begins has yet to take what the composer shows.
  if (changed.length > 0) resumeEdit();
  for (const key of changed) void rescueUnlistedChat(key);
}

function closeVisit(): void {
  closeDraft();
  endVisit();
  emptyComposer();
}

let stopWatching = () => {};

/** Runs for as long as the chat screen is mounted. Returns the function that stops it. */
export function watchOpenChat(): () => void {
  // Android may build the screen anew before it takes the old one down, which then must not end the new one's visit.
  stopWatching();
  const stops = [
    watchOpenChatSettings(isNewChatSending),
    useAppStore.subscribe((state) => onActiveConversation(state.activeConversationId)),
    queryClient.getQueryCache().subscribe(onCacheEvent),
    appState.subscribe(onAppStatus),
    // Another browser tab may show the same chat.
    keyValueStore.subscribe(() => void followOtherTabs()),
    useSendFlows.subscribe(onSendFlows),
    onChatDeleted(dropDeletedChat),
    watchAttachments(),
    watchUnresolved(),
    closeVisit,
  ];
  enterChat(useAppStore.getState().activeConversationId);
  void restoreOutbox();
  void restoreAskedQuestions();
  stopWatching = () => stops.splice(0).forEach((stop) => stop());
  return stopWatching;
}

onSessionEnd(() => {
  closeVisit();
  stopSyncing();
  Object.keys(useChatEntries.getState()).forEach(clearCancelReconcilePending);
  useChatEntries.setState({}, true);
  useSendFlows.setState({}, true);
  composerUploadsStore.setState({}, true);
  resetScreenState();
});
