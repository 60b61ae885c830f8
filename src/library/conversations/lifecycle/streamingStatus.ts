import type { Conversation, MaybeConversation } from '@/core/conversations/types';
import type { ChatMessage } from '@/core/messages/types';
import { asRecord } from '@/core/values/narrow';

const ACTIVE_STATUSES = new Set<unknown>(['thinking', 'streaming', 'retrieving_file']);
const ENDED_SUB_AGENT_STATUSES = new Set<unknown>(['completed', 'failed', 'cancelled']);

export function isActiveStreamingStatus(status: string | null | undefined): boolean {
  return ACTIVE_STATUSES.has(status);
}

export function isConversationActivelyStreaming(conversation: Partial<Conversation>): boolean {
  return conversation.isStreaming === true || isActiveStreamingStatus(conversation.streamingStatus);
}

export function getStreamingConversationIds(conversations: readonly Conversation[]): string[] {
  return conversations.filter(isConversationActivelyStreaming).map(({ id }) => id);
}

export function isConversationStreamingByIdOrStatus(
  id: string | null | undefined,
  streamingIds: ReadonlySet<string> | undefined,
  status?: string | null,
): boolean {
  if (!id) return false;
  return streamingIds?.has(id) || isActiveStreamingStatus(status);
}

export function shouldSkipSelectedFullReloadWhileStreaming(
  selected: MaybeConversation,
  streamingIds: ReadonlySet<string> | undefined,
): boolean {
  return isConversationStreamingByIdOrStatus(selected?.id, streamingIds, selected?.streamingStatus);
}

function isRunningAnswer({ role, durableStreamingStatus, metadata }: ChatMessage): boolean {
  if (role !== 'assistant') return false;
  if (durableStreamingStatus === 'streaming' || metadata?.heavyRunStatus === 'running') return true;
  const subAgent = asRecord(metadata?.subAgentContinuation);
  return subAgent !== undefined && !ENDED_SUB_AGENT_STATUSES.has(subAgent.status);
}

/** Whether the stored messages say that the server is still working on a turn. */
export function hasActiveDurableTurn(messages: readonly ChatMessage[] | null | undefined): boolean {
  return messages?.some(isRunningAnswer) ?? false;
}

/** Whether to follow a turn that the server may still be working on. */
export function deriveLoadedConversationShouldResume(conversation: MaybeConversation): boolean {
  return hasActiveDurableTurn(conversation?.messages) || conversation?.metadata?.llm_state === 'processing';
}
