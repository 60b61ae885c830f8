/*
 * Each chat has its own files. When it is left, their uploads go on, and what finishes goes into the chat's draft. A
 * reload and the end of the session drop unfinished uploads.
 */
import { chatKey, type Visit } from '@/chat/state/visit';
import { composerUploads, composerUploadsStore } from '@/composer/composerUploads';
import { slimFileContentForDraft } from '@/core/drafts/draftFiles';
import type { DeviceDraft } from '@/core/drafts/newestDraft';
import { uploadingFileNames } from '@/core/uploads/attachments';
import { draftMoves } from '@/state/drafts/composerDrafts';
import { closeDraft, updateDraft, warnOfUnsavedText } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';
import { parkChat } from './parkComposer';

/** Saves the composer. Its files that are ready come back with the draft. */
export function closeComposer({ conversationId }: Visit): void {
  closeDraft();
  composerUploads.takeReady(chatKey(conversationId));
}

const isOpen = (chat: string) => chat === chatKey(useAppStore.getState().activeConversationId);

function withFinishedFiles(draft: DeviceDraft, chat: string): DeviceDraft {
  const fileContents = composerUploads.takeReady(chat, draft.fileContents).map(slimFileContentForDraft);
  return { ...draft, fileContents, pendingUploadFileNames: uploadingFileNames(composerUploads.getAttachments(chat)) };
}

async function storeFinishedFiles(chat: string): Promise<void> {
  await updateDraft(chat, (draft) => withFinishedFiles(draft, chat));
  if (!isOpen(chat)) parkChat(chat);
}

composerUploadsStore.subscribe((lists) => {
  for (const [chat, files] of Object.entries(lists)) {
    const hasFinished = files.some(({ status }) => status === 'ready') && !isOpen(chat);
    if (hasFinished) storeFinishedFiles(chat).catch(warnOfUnsavedText);
  }
});

draftMoves.add(composerUploads.move);
