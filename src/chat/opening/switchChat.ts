import { emptyComposer, loadDeviceText, loadNewChatDraft, loadParkedDraft } from '@/chat/drafts/fillComposer';
import { keepComposer } from '@/chat/drafts/keepComposer';
import { rescueUnlistedChat } from '@/chat/drafts/rescueUnlistedChat';
import { dropEntryIfIdle, entryOf, lookRequests, updateEntry } from '@/chat/state/chatEntries';
import { FRESH_CHAT, setScreenState } from '@/chat/state/screenState';
import { beginVisit, type Visit } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { resumeOnOpen } from './resumeOnOpen';

/** Saves the composer's text, mentions and files. A running turn of the chat goes on. */
export function leaveChat(visit: Visit): void {
  keepComposer(visit);

  const { conversationId } = visit;
  if (!conversationId || !entryOf(conversationId)) return;
  // An answer that is still unresolved keeps its error, or half an answer would look finished.
  if (!entryOf(conversationId)?.awaited) updateEntry(conversationId, { failure: undefined });
  void rescueUnlistedChat(conversationId);
  dropEntryIfIdle(conversationId);
  lookRequests.emit(conversationId);
}

export function enterChat(conversationId: string | null): void {
  const visit = beginVisit(conversationId);
  setScreenState(FRESH_CHAT);
  chatStreaming.clearError();
  emptyComposer();

  const textLoaded = loadDeviceText(visit);
  if (conversationId === null) return void loadNewChatDraft(visit, textLoaded);
  updateEntry(conversationId);
  void loadParkedDraft(visit);
  void resumeOnOpen(conversationId);
  lookRequests.emit(conversationId);
}
