import { sessionSignal } from '@/api/session/sessionSignal';
import { isDialogHeld } from '@/api/storage/conversationWrites';
import { dropEntry, entryOf, isOpen, unsentMessagesOf } from '@/chat/state/chatEntries';
import { forgetConversation } from '@/chat/state/conversationCache';
import { showNotice } from '@/chat/state/screenState';
import { sendFlowOf } from '@/chat/state/sendFlows';
import { chatKey } from '@/chat/state/visit';
import { joinDraftTexts } from '@/core/chat-turn/composerTexts';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import { EMPTY_DRAFT } from '@/core/drafts/newestDraft';
import type { ComposerDraftInput } from '@/core/drafts/types';
import { buildMentionInputValue } from '@/core/mentions/composerMentions';
import { translate } from '@/i18n/translate';
import { clearComposerDraft, draftMoves, withDrafts } from '@/state/drafts/composerDrafts';
import { returnToComposer, takeReturnedMessages } from './returnedMessages';

function withDraftBehind(message: OutboxMessage, draft: ComposerDraftInput): OutboxMessage {
  const { userMessage } = message.args;
  const typed = buildMentionInputValue(draft.text, draft.mentions).plainText;
  const withDraft = {
    ...userMessage,
    content: joinDraftTexts(userMessage.content, typed),
    mentions: [...(userMessage.mentions ?? []), ...draft.mentions],
    fileContents: [...(userMessage.fileContents ?? []), ...draft.fileContents],
  };
  return { ...message, args: { ...message.args, userMessage: withDraft } };
}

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

  const messages = [...takeReturnedMessages(conversationId), ...unsent];
  const last = messages.pop();
  if (!last) return;

  const sessionEnded = sessionSignal();
  dropEntry(conversationId);
  forgetConversation(conversationId);
  const draft = await withDrafts(({ read }) => read(conversationId)).catch(() => EMPTY_DRAFT);
  if (sessionEnded.aborted) return;
  returnToComposer([...messages, withDraftBehind(last, draft)], null);
  draftMoves.emit({ from: conversationId, to: chatKey(null) });
  showNotice(translate('common.chat.turn.backInNewChat'));
  await clearComposerDraft(conversationId);
}
