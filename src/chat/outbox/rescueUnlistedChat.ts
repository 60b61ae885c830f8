import { isNotFound } from '@/api/client/ApiError';
import { queryClient } from '@/api/queryClient';
import { sessionSignal } from '@/api/session/sessionSignal';
import { conversationsQuery, readConversationAfresh } from '@/api/sharedQueries';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import { dropEntry, entryOf, isOpen, unsentMessagesOf, updateEntry } from '@/chat/state/chatEntries';
import { forgetConversation } from '@/chat/state/conversationCache';
import { showNotice } from '@/chat/state/screenState';
import { sendFlowOf } from '@/chat/state/sendFlows';
import { chatKey } from '@/chat/state/visit';
import { filterVisibleConversations } from '@/core/conversations/list/visibility';
import { withEditAsText } from '@/core/drafts/draftChanges';
import { composerHasDraftContent } from '@/core/drafts/draftContent';
import { needsParking, type DeviceDraft } from '@/core/drafts/newestDraft';
import { translate } from '@/i18n/translate';
import { moveDraft, updateDraft } from '@/state/drafts/openDraft';
import { afterComposition } from '@/ui/keyboard/afterComposition';
import { returnToComposer } from './returnedMessages';

/**
 * Once a chat that no list leads back to is left, its failed messages and its composer's content go to the new chat.
 * An unconfirmed message may have arrived after all, so it goes only when the chat `wasRead` just now.
 */
export async function rescueUnlistedChat(conversationId: string, { wasRead = false } = {}): Promise<void> {
  if (!entryOf(conversationId)?.isUnlisted || isOpen(conversationId)) return;
  if (isDialogHeld(conversationId)) return;
  const unsent = unsentMessagesOf(conversationId);
  if (!unsent.every(({ state, error }) => state === 'refused' || (wasRead && error))) return;
  const flow = sendFlowOf(conversationId);
  // Nobody can come back to answer this chat's privacy preview. Once its flow has ended, the text goes with the rest.
  if (flow) return flow.preview?.answer(false);

  const sessionEnded = sessionSignal();
  if (unsent.length === 0) {
    // The portal may have been wrong, so what was only typed stays in a chat that the list still shows. The read that
    // missed the chat has made the list outdated.
    const rows = await queryClient.fetchQuery(conversationsQuery).catch(() => undefined);
    const isGone = rows && !filterVisibleConversations(rows).some(({ id }) => id === conversationId);
    // By now a keyboard may be forming a word in the new chat, and would repeat it after the text.
    await new Promise<void>(afterComposition);
    if (!isGone || sessionEnded.aborted || isOpen(conversationId)) return;
  }

  dropEntry(conversationId);
  forgetConversation(conversationId);
  // Whoever deletes a parked draft doesn't want it back, but may not know what was added here.
  const isWanted = (draft: DeviceDraft) => unsent.length > 0 || (composerHasDraftContent(draft) && needsParking(draft));
  const hasMoved = await moveDraft({ from: conversationId, to: chatKey(null) }, isWanted);
  if (sessionEnded.aborted || (!hasMoved && unsent.length === 0)) return;
  await returnToComposer(unsent, null);
  showNotice(translate('common.chat.turn.backInNewChat'));
}

/** Another device may have deleted a chat that was left with a text. The text then goes to the new chat. */
export async function rescueIfDeleted(conversationId: string): Promise<void> {
  const sessionEnded = sessionSignal();
  const draft = await updateDraft(conversationId).catch(() => undefined);
  if (sessionEnded.aborted || !draft || !composerHasDraftContent(withEditAsText(draft))) return;
  const isGone = await readConversationAfresh(conversationId).then(() => false, isNotFound);
  if (!isGone || sessionEnded.aborted) return;
  updateEntry(conversationId, { isUnlisted: true });
  await rescueUnlistedChat(conversationId);
}
