import { isDraftConversation } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, ConversationMetadata } from '@/core/conversations/types';
import { applyDraftLauncherToConversation } from './draftLauncher';
import { draftPayloadIsHydratable } from './draftPayload';
import type { DraftPayload } from './types';

type MaybeConversation = Partial<Conversation> | null | undefined;

export function isParkedDraftConversation(conversation: MaybeConversation): boolean {
  return isDraftConversation(conversation) && !conversation?.messages?.length;
}

export function applyDraftStateToConversation<Chat extends Partial<Conversation>>(
  conversation: Chat,
  draft: DraftPayload,
  title: string,
): Chat {
  const marked = {
    ...conversation,
    title,
    draft,
    metadata: { ...(conversation.metadata ?? { source: 'user' }), is_draft: true },
    messages: [],
    messagesLoaded: true,
    saved: true,
    hasPersistedRecord: true,
  };
  return applyDraftLauncherToConversation(marked, draft.launcher);
}

function withoutDraftMark({ is_draft: _isDraft, ...metadata }: ConversationMetadata = {}): ConversationMetadata {
  return metadata;
}

export function clearDraftStateOnConversation<Chat extends Partial<Conversation>>(conversation: Chat): Chat {
  const cleared = { ...conversation, metadata: withoutDraftMark(conversation.metadata) };
  delete cleared.draft;
  return cleared;
}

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
