import { createListeners } from '@/api/listeners';
import { clearComposerDraft, COMPOSER_DRAFT_NEW_CHAT_KEY } from './drafts/composerDrafts';
import { loadParkedNewChatDraftId, saveParkedNewChatDraftId } from './drafts/parkedNewChatDraftId';

export type DeletedChat = { id: string; wasNewChatDraft: boolean };

const deletions = createListeners<DeletedChat>();

export const onChatDeleted = deletions.add;

/** Removes what the device keeps of a deleted chat. The new chat's text would otherwise park its draft anew. */
export async function forgetDeletedChat(id: string): Promise<void> {
  const wasNewChatDraft = (await loadParkedNewChatDraftId()) === id;
  if (wasNewChatDraft)
    await Promise.all([saveParkedNewChatDraftId(null), clearComposerDraft(COMPOSER_DRAFT_NEW_CHAT_KEY)]);
  await clearComposerDraft(id);
  deletions.emit({ id, wasNewChatDraft });
}
