import { isDraftConversation } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, ConversationMetadata, MaybeConversation } from '@/core/conversations/types';
import { clearDraftStateOnConversation, withoutDraftMark } from '@/core/drafts/conversationDraftState';
import { draftPayloadIsHydratable } from '@/library/drafts/compose/fromDraftPayload';

export function promoteConversationFromDraftIfMessaged<Chat extends Partial<Conversation>>(conversation: Chat): Chat {
  const hasDraftState = isDraftConversation(conversation) || Boolean(conversation.draft);
  return conversation.messages?.length && hasDraftState ? clearDraftStateOnConversation(conversation) : conversation;
}

/** An index row carries no payload, and may still call a conversation a draft after its first message. */
export function mergeDraftFieldsOnIndexRefresh(
  cached: MaybeConversation,
  rowMetadata: ConversationMetadata | null | undefined,
): Partial<Conversation> {
  if (rowMetadata?.is_draft !== true) return {};
  if (cached?.messages?.length) return { metadata: withoutDraftMark(rowMetadata), messagesLoaded: true };
  const draft = cached?.draft;
  return draftPayloadIsHydratable(draft) ? { messagesLoaded: true, draft } : { messagesLoaded: false };
}
