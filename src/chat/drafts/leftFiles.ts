/*
 * A file that isn't ready when its chat is left stays with that chat, and its upload goes on. It comes back with the
 * chat's text, or goes into the chat's draft if it finishes before. A reload and the end of the session drop it.
 */
import { chatKey, currentVisit, type Visit } from '@/chat/state/visit';
import { composerUploads, leftFilesStore } from '@/composer/composerUploads';
import { withChange } from '@/core/drafts/draftChanges';
import { slimFileContentForDraft } from '@/core/drafts/draftFiles';
import { EMPTY_DRAFT, type DeviceDraft } from '@/core/drafts/newestDraft';
import { uploadingFileNames } from '@/core/uploads/attachments';
import { draftMoves } from '@/state/drafts/composerDrafts';
import { closeDraft, updateDraft, warnOfUnsavedText } from '@/state/drafts/openDraft';
import { parkChat } from './parkComposer';

/** Saves the composer. Its files that aren't ready stay with the chat. */
export function closeComposer(visit: Visit | undefined): void {
  closeDraft();
  if (visit) composerUploads.setAside(chatKey(visit.conversationId));
}

function isOpen(chat: string): boolean {
  const visit = currentVisit();
  return visit !== undefined && chatKey(visit.conversationId) === chat;
}

function withFinishedFiles(draft: DeviceDraft, chat: string): DeviceDraft {
  const fileContents = composerUploads.takeFinished(chat).map(slimFileContentForDraft);
  if (fileContents.length === 0) return draft;
  const pendingUploadFileNames = uploadingFileNames(leftFilesStore.getState()[chat] ?? []);
  return withChange(draft, { from: EMPTY_DRAFT, to: { ...EMPTY_DRAFT, fileContents, pendingUploadFileNames } });
}

async function storeFinishedFiles(chat: string): Promise<void> {
  await updateDraft(chat, (draft) => withFinishedFiles(draft, chat));
  if (!isOpen(chat)) parkChat(chat);
}

leftFilesStore.subscribe((left) => {
  for (const [chat, files] of Object.entries(left)) {
    if (files.some(({ status }) => status === 'ready')) storeFinishedFiles(chat).catch(warnOfUnsavedText);
  }
});

draftMoves.add(({ from, to }) => {
  if (isOpen(from)) composerUploads.setAside(from);
  composerUploads.moveLeft({ from, to });
  if (to && isOpen(to)) composerUploads.bringBack(to);
});
