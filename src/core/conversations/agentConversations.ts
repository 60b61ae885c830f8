import type { ConversationMetadata } from './types';

const AUTOMATED_SOURCES = new Set<unknown>(['agent', 'scheduler', 'team_member', 'expert', 'sub_agent']);

/** Whether an agent or another automated sender made the conversation. People use the API too. */
export function isAgentConversationSourceMetadata(metadata?: ConversationMetadata | null): boolean {
  if (metadata?.source === 'api') {
    return Boolean(metadata.agentId || metadata.teamMemberId || metadata.executionStatus);
  }
  return AUTOMATED_SOURCES.has(metadata?.source);
}
