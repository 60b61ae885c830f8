import { noteNewChatLeft, pickedForLeftText, restorePickedModel } from '@/chat/choices/pickedModel';
import { closeComposer } from '@/chat/drafts/closeComposer';
import { emptyComposer, fillComposer } from '@/chat/drafts/fillComposer';
import { parkComposer } from '@/chat/drafts/parkComposer';
import { rescueIfDeleted, rescueUnlistedChat } from '@/chat/outbox/rescueUnlistedChat';
import { dropEntryIfIdle, entryOf, syncRequests, updateEntry } from '@/chat/state/chatEntries';
import { FRESH_CHAT, screenState, setScreenState } from '@/chat/state/screenState';
import { isNewChatSending } from '@/chat/state/sendFlows';
import { beginVisit, type Visit } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { useAppStore } from '@/state/useAppStore';

/** Saves the composer's text, mentions and files. A running turn of the chat goes on. */
export function leaveChat(visit: Visit): void {
  closeComposer(visit);
  parkComposer(visit);

  const { conversationId } = visit;
  if (!conversationId) noteNewChatLeft();
  if (!conversationId || !entryOf(conversationId)) return;
  // An answer that is still unresolved keeps its error, or half an answer would look finished.
  if (!entryOf(conversationId)?.awaited) updateEntry(conversationId, { failure: undefined });
  void rescueUnlistedChat(conversationId);
  void rescueIfDeleted(conversationId);
  dropEntryIfIdle(conversationId);
  syncRequests.emit(conversationId);
}

export function enterChat(conversationId: string | null): void {
  const visit = beginVisit(conversationId);
  const isSending = isNewChatSending();
  const { mediaGenerationToolsOverride } = isSending ? screenState() : FRESH_CHAT;
  setScreenState({ ...FRESH_CHAT, mediaGenerationToolsOverride });
  useAppStore.getState().setPickedModelId(isSending && !conversationId ? pickedForLeftText() : '');
  chatStreaming.clearError();
  emptyComposer();

  void fillComposer(visit);
  if (conversationId === null) return;
  updateEntry(conversationId);
  void restorePickedModel(visit);
  syncRequests.emit(conversationId);
}
