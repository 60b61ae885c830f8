import { hasPersistedBackendRecord } from '@/core/conversations/lifecycle/persistence';
import type { Conversation, MaybeConversation } from '@/core/conversations/types';
import { shouldSkipSelectedFullReloadWhileStreaming } from './streamingStatus';

type MaybeId = string | null | undefined;

/** True also for a stored conversation that was read and came without messages. */
export function conversationNeedsStorageHydration(conversation: MaybeConversation): boolean {
  if (conversation?.messagesLoaded === false) return true;
  return !conversation?.messages?.length && hasPersistedBackendRecord(conversation);
}

/** What comes back for a conversation may only be shown while that one is still selected. */
export function shouldApplyCrossTabSelectedConversationDispatch(targetId: MaybeId, selectedId: MaybeId): boolean {
  return (targetId ?? null) === (selectedId ?? null);
}

export function shouldApplySelectConversationHydration(targetId: MaybeId, selectedId: MaybeId): boolean {
  return shouldApplyCrossTabSelectedConversationDispatch(targetId, selectedId);
}

export function shouldUsePollingConversationForSelect(polled: MaybeConversation): boolean {
  return Boolean(polled) && !conversationNeedsStorageHydration(polled);
}

/** "retrieving_file" doesn't count here, although it is an active status. */
export function shouldSkipStorageLoadForActiveStreaming(conversation: Partial<Conversation>): boolean {
  const isAnswering = conversation.streamingStatus === 'thinking' || conversation.streamingStatus === 'streaming';
  return isAnswering && !conversationNeedsStorageHydration(conversation);
}

export function shouldUseConversationCacheForSelect(input: {
  cacheEnabled: boolean;
  isDraftConversation: boolean;
  needsLoading: boolean;
}): boolean {
  return input.cacheEnabled && !input.isDraftConversation && !input.needsLoading;
}

/** Selecting the open conversation again reads it only while something of it is missing. */
export function shouldSkipSelectConversationReload(input: {
  conversationId: string;
  selectedConversationId?: MaybeId;
  isDraftNeedingLoad?: boolean;
  conversationMessagesLoaded?: boolean;
  selectedMessagesLoaded?: boolean;
  selectedMessageCount?: number;
}): boolean {
  if (input.conversationId !== input.selectedConversationId || input.isDraftNeedingLoad) return false;
  const selectionLacksMessages = input.selectedMessagesLoaded === false || input.selectedMessageCount === 0;
  return !(input.conversationMessagesLoaded === false && selectionLacksMessages);
}

/** How many messages to load first; 0 means all of them. */
export function resolveSelectConversationMessageLimit(input: {
  isDraftConversation?: boolean;
  isDraftNeedingLoad?: boolean;
  isTeamMemberConversation?: boolean;
  teamMemberInitialMessageLimit: number;
  dialogWindowedOpenEnabled?: boolean;
  powerUserInitialMessageLimit: number;
}): number {
  if (input.isDraftConversation || input.isDraftNeedingLoad) return 0;
  if (input.isTeamMemberConversation) return input.teamMemberInitialMessageLimit;
  return input.dialogWindowedOpenEnabled ? input.powerUserInitialMessageLimit : 0;
}

export function shouldCrossTabReloadSelectedConversation(input: {
  targetConversationId?: MaybeId;
  selectedConversationId?: MaybeId;
  serverIsNewer?: boolean;
  cacheIsStale?: boolean;
  source?: string;
}): boolean {
  if (shouldApplyCrossTabSelectedConversationDispatch(input.targetConversationId, input.selectedConversationId))
    return true;
  // Classifying another conversation touches the index, but nothing of the open one.
  if (input.source === 'retention-priority' && input.targetConversationId) return false;
  return Boolean(input.serverIsNewer || input.cacheIsStale);
}

export function shouldSkipCacheFirstBackgroundRevalidate(input: {
  currentSelection?: MaybeConversation;
  conversationId: string;
  streamingConversationIds?: ReadonlySet<string>;
  pollingConversation?: MaybeConversation;
}): boolean {
  return (
    input.currentSelection?.id !== input.conversationId ||
    shouldSkipSelectedFullReloadWhileStreaming(input.currentSelection, input.streamingConversationIds) ||
    shouldUsePollingConversationForSelect(input.pollingConversation)
  );
}
