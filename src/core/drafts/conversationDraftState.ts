import { isDraftConversation } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, ConversationMetadata } from '@/core/conversations/types';
import { applyDraftLauncherToConversation } from './draftLauncher';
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

export function withoutDraftMark({ is_draft: _isDraft, ...metadata }: ConversationMetadata = {}): ConversationMetadata {
  return metadata;
}

export function clearDraftStateOnConversation<Chat extends Partial<Conversation>>(conversation: Chat): Chat {
  const cleared = { ...conversation, metadata: withoutDraftMark(conversation.metadata) };
  delete cleared.draft;
  return cleared;
}
