import { emptyComposer, loadDeviceText, loadNewChatDraft, loadParkedDraft } from '@/chat/drafts/fillComposer';
import { keepComposer } from '@/chat/drafts/keepComposer';
import { rescueEmptyShell } from '@/chat/drafts/unsentMessages';
import { dropEntryIfIdle, entryOf, updateEntry } from '@/chat/state/chatEntries';
import { FRESH_CHAT, setScreenState } from '@/chat/state/screenState';
import { beginVisit, type Visit } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { resumeOnOpen } from './resumeOnOpen';

/** Takes text, mentions and files as they stand. A turn of the chat goes on. */
export function leaveChat(visit: Visit): void {
  keepComposer(visit);

  const { conversationId } = visit;
  if (!conversationId || !entryOf(conversationId)) return;
  updateEntry(conversationId, { failure: undefined });
  rescueEmptyShell(conversationId);
  dropEntryIfIdle(conversationId);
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
}
