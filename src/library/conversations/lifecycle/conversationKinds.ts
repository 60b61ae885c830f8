import { isAgentConversationSourceMetadata } from '@/core/conversations/agentConversations';
import { hasPersistedBackendRecord, isDraftConversation } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, ConversationMetadata, MaybeConversation } from '@/core/conversations/types';

type MaybeMetadata = ConversationMetadata | null | undefined;

const TRACKED_LLM_STATES = new Set<unknown>(['created', 'processing', 'complete', 'error']);

export function isResearchConversationMetadata(metadata: MaybeMetadata): boolean {
  return metadata?.source === 'research';
}

export function isResearchConversation(conversation: Partial<Conversation>): boolean {
  return isResearchConversationMetadata(conversation.metadata);
}

/** The server follows this conversation's model runs, so it exists there whatever its title says. */
export function hasTrackedLlmLifecycle(metadata: MaybeMetadata): boolean {
  return TRACKED_LLM_STATES.has(metadata?.llm_state);
}

export function isGrokHeavyBackedConversation(metadata: MaybeMetadata): boolean {
  return Boolean(metadata?.heavyConfig);
}

export function startsWithAgentExecution({ messages }: Partial<Conversation>): boolean {
  const first = messages?.[0];
  return first?.role === 'user' && Boolean(first.agentExecution);
}

export function isAgentConversation(conversation: Partial<Conversation>): boolean {
  return startsWithAgentExecution(conversation) || isAgentConversationSourceMetadata(conversation.metadata);
}

/** A new chat that lives only on this device so far. */
export function isPreCreateDraftConversation(conversation: MaybeConversation): boolean {
  return !hasPersistedBackendRecord(conversation);
}

/** A new chat whose server record is being created. */
export function isPendingOptimisticNewChat(conversation: MaybeConversation): boolean {
  return conversation?.metadata?.pendingCreate === true;
}

export function isDraftChat(conversation: MaybeConversation): boolean {
  return isDraftConversation(conversation);
}
