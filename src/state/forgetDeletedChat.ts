import { createListeners } from '@/api/listeners';
import { EMPTY_DRAFT, needsParking, unparked } from '@/core/drafts/newestDraft';
import {
  clearComposerDraft,
  COMPOSER_DRAFT_NEW_CHAT_KEY as NEW_CHAT,
  draftMoves,
  otherNewChats,
} from './drafts/composerDrafts';
import { updateDraft, warnOfUnsavedText } from './drafts/openDraft';

const deletions = createListeners<string>();

/** Emits the id of each chat that the user deletes here. */
export const onChatDeleted = deletions.add;

/** Removes what the device keeps of a deleted chat. The new chat's text would otherwise park its draft anew. */
export async function forgetDeletedChat(id: string): Promise<void> {
  // This comes first, or the text could pass for that of a chat which another device has deleted.
  deletions.emit(id);
  await clearComposerDraft(id);
  for (const newChat of [NEW_CHAT, ...otherNewChats()]) {
    await updateDraft(newChat, (draft) => {
      if (draft.parkedIn !== id) return draft;
      // What the user has changed since the draft was parked stays in the new chat.
      if (needsParking(draft)) return unparked(draft);
      draftMoves.emit({ from: newChat });
      return EMPTY_DRAFT;
    }).catch(warnOfUnsavedText);
  }
}
