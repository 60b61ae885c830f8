import { loadDeviceText, loadNewChatDraft, loadParkedDraft } from '@/chat/drafts/fillComposer';
import { parkComposerDraft, saveComposerText } from '@/chat/drafts/keepComposer';
import { rescueEmptyShell } from '@/chat/drafts/unsentMessages';
import { dropEntryIfIdle, entryOf, updateEntry } from '@/chat/state/chatEntries';
import { FRESH_CHAT, setScreenState } from '@/chat/state/screenState';
import { beginVisit, type Composer, type Visit } from '@/chat/state/visit';
import { chatStreaming } from '@/chat/turn/useChatStreaming';
import { useAppStore } from '@/state/useAppStore';
import { resumeOnOpen } from './resumeOnOpen';

/** Takes text, mentions and files as they stand. A turn of the chat goes on. */
export function leaveChat(visit: Visit): void {
  saveComposerText(visit);
  parkComposerDraft(visit);

  const { conversationId } = visit;
  if (!conversationId || !entryOf(conversationId)) return;
  updateEntry(conversationId, { failure: undefined });
  rescueEmptyShell(conversationId);
  dropEntryIfIdle(conversationId);
}

export function enterChat(conversationId: string | null, composer: Composer): void {
  const visit = beginVisit(conversationId, composer);
  setScreenState(FRESH_CHAT);
  chatStreaming.clearError();
  composer.uploads.clear();
  composer.mentions.resetMentions();
  useAppStore.getState().setDraftMessage('');

  const textLoaded = loadDeviceText(visit);
  if (conversationId === null) return void loadNewChatDraft(visit, textLoaded);
  updateEntry(conversationId);
  void loadParkedDraft(visit);
  void resumeOnOpen(conversationId);
}
