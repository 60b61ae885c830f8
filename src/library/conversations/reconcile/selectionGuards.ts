import type { Conversation } from '@/core/conversations/types';
import {
  isRecentlyCreatedPersistedConversation,
  isStreamingLocally,
  isUserSelectionFresh,
  type LocalActivity,
} from './localActivity';

type SelectionState = LocalActivity & { selectedConversation?: Partial<Conversation> | null };

/** A slow first load must not replace a conversation that the user has begun to work in. */
export function shouldSkipInitialLoadSelectionOverwrite(state: SelectionState): boolean {
  const selected = state.selectedConversation;
  if (!selected?.id) return false;
  return (
    isUserSelectionFresh(state) ||
    isStreamingLocally(selected, state) ||
    isRecentlyCreatedPersistedConversation(selected, state.nowMs) ||
    Boolean(selected.messages?.length)
  );
}

export function shouldSkipSessionRestoreHydrationOverwrite(
  state: SelectionState & { restoreTargetId: string },
): boolean {
  return state.selectedConversation?.id !== state.restoreTargetId && shouldSkipInitialLoadSelectionOverwrite(state);
}

/** Gives a selection that came without messages those of a local copy. */
export function coalesceSelectionWithLocalMessages(
  selection: Conversation,
  candidates: readonly (Conversation | null | undefined)[],
): Conversation {
  if (selection.messages.length > 0) return selection;
  const local = candidates.find((candidate) => candidate?.id === selection.id && candidate.messages.length > 0);
  return local ? { ...selection, messages: local.messages } : selection;
}

/** Storage is still empty while a first turn is under way; a refresh then must not empty the screen. */
export function preserveInFlightMessagesOnCrossTabRefresh(
  refreshed: Conversation,
  local: Conversation,
  activity: LocalActivity = {},
): Conversation {
  if (local.messages.length === 0 || refreshed.messages.length > 0) return refreshed;
  const isInFlight = isUserSelectionFresh(activity) || isStreamingLocally(local, activity);
  return isInFlight ? { ...refreshed, messages: local.messages } : refreshed;
}

/** A load that ends late leaves the marker of a newer load alone. */
export function clearConversationLoadingIfMatches(
  dispatch: (action: { field: 'conversationLoading'; value: null }) => void,
  getLoadingConversationId: () => string | null | undefined,
  conversationId: string | null | undefined,
): void {
  const id = conversationId?.trim();
  if (id && id === getLoadingConversationId()) dispatch({ field: 'conversationLoading', value: null });
}
