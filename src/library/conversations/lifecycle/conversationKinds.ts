import type { Conversation, ConversationMetadata } from '@/core/conversations/types';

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
