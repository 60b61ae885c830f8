import type { MaybeConversation } from '@/core/conversations/types';
import { isMeaningfulChatInputDraft } from '@/core/drafts/chatInputDraft';
import { hasDraftContent } from '@/core/drafts/draftContent';
import { asList } from '@/core/values/narrow';
import { collectComposerDraftStorageIds, type ComposeSessionIds } from '@/library/drafts/compose/composeSessionIds';
import type { StoredDraft } from '@/library/drafts/compose/fromDraftPayload';
import { composerSnapshotFromDraftPayload, storedDraftOf } from '@/library/drafts/parking/draftSnapshots';
import { attempt, getChatInputDraftKey, type SessionDraftStore } from '@/library/drafts/sessionDrafts';

type ReadableStore = Pick<SessionDraftStore, 'getItem'>;

type UnloadState = ComposeSessionIds & {
  pendingUploadCount?: number;
  activeConversation?: MaybeConversation;
  inPlaceDraftConversation?: MaybeConversation;
  hasLiveText?: boolean;
  hasAttachedFiles?: boolean;
  attachedFileCount?: number;
};

export function hasRestorableComposerDraftInStorage(ids: readonly string[], store?: ReadableStore): boolean {
  return ids.some((id) => isMeaningfulChatInputDraft(attempt(() => store?.getItem(getChatInputDraftKey(id)))));
}

export function hasMeaningfulBackendDraftPayload(payload: StoredDraft | null | undefined): boolean {
  return payload ? hasDraftContent(composerSnapshotFromDraftPayload(payload)) : false;
}

function countFiles(draft: StoredDraft | undefined): number {
  return asList(draft?.file_contents).length + asList(draft?.pending_uploads).length;
}

/** Whether leaving the page now would lose something that the composer holds. */
export function shouldWarnBeforeComposerUnload(state: UnloadState, store?: ReadableStore): boolean {
  const { pendingUploadCount = 0, attachedFileCount = 0 } = state;
  if (pendingUploadCount > 0) return true;

  const storedDrafts = [state.activeConversation, state.inPlaceDraftConversation].map(storedDraftOf);
  const isTextKept =
    hasRestorableComposerDraftInStorage(collectComposerDraftStorageIds(state), store) ||
    storedDrafts.some(hasMeaningfulBackendDraftPayload);
  const areFilesKept = storedDrafts.some((draft) => countFiles(draft) >= attachedFileCount);
  return Boolean((state.hasLiveText && !isTextKept) || (state.hasAttachedFiles && !areFilesKept));
}
