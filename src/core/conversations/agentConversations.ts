import type { Conversation, ConversationMetadata } from './types';

const AUTOMATED_SOURCES = new Set<unknown>(['agent', 'scheduler', 'team_member', 'expert', 'sub_agent']);

/** Whether an agent or another automated sender made the conversation. People use the API too. */
export function isAgentConversationSourceMetadata(metadata?: ConversationMetadata | null): boolean {
  if (metadata?.source === 'api') {
    return Boolean(metadata.agentId || metadata.teamMemberId || metadata.executionStatus);
  }
  return AUTOMATED_SOURCES.has(metadata?.source);
}

export function startsWithAgentExecution({ messages }: Partial<Conversation>): boolean {
  const first = messages?.[0];
  return first?.role === 'user' && Boolean(first.agentExecution);
}

/** @public */
export function isAgentConversation(conversation: Partial<Conversation>): boolean {
  return startsWithAgentExecution(conversation) || isAgentConversationSourceMetadata(conversation.metadata);
}
