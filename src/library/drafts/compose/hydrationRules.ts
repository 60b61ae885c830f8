/** When a stored draft may be loaded into the composer ("hydrated"), and when a host's once-only latches reset. */
import type { MaybeConversation } from '@/core/conversations/types';
import { isDraftChat } from '@/library/conversations/lifecycle/conversationKinds';
import { isBlank, isComposerActivelyEditing, type MaybeText } from './composerValue';
import {
  isInPlaceMaterializeRekey,
  isOptimisticCreateRekey,
  isSameId,
  type ComposeSessionIds,
  type InPlacePair,
  type MaybeId,
} from './composeSessionIds';
import { draftPayloadIsHydratable } from './fromDraftPayload';

export type ComposerHydrationPhase = 'idle' | 'loading_draft' | 'done';

type ComposerFacts = { hasActiveComposerContent?: boolean; isTyping?: boolean; userIntentionallyEmptied?: boolean };

export function resolveDraftComposerHydrationPhase(input: {
  isDraftConversation: boolean;
  hasDraftPayload: boolean;
}): ComposerHydrationPhase {
  return input.isDraftConversation && !input.hasDraftPayload ? 'loading_draft' : 'done';
}

export function shouldDeferContentSyncDuringHydration(phase: ComposerHydrationPhase): boolean {
  return phase === 'loading_draft';
}

export function draftConversationNeedsPayloadLoad(conversation: MaybeConversation): boolean {
  return isDraftChat(conversation) && !draftPayloadIsHydratable(conversation?.draft);
}

export function hasHydratedParkedDraftForView(hydratedDraftId: MaybeId, conversationId: MaybeId): boolean {
  return isSameId(hydratedDraftId, conversationId);
}

/** A draft that was just materialised from this composer holds nothing that the composer lacks. */
export function shouldSkipParkedDraftHydration(input: ComposerFacts & ComposeSessionIds): boolean {
  if (input.userIntentionallyEmptied) return true;
  const pair = [input.inPlaceMaterializeFromId, input.inPlaceMaterializedDraftId];
  return Boolean(input.hasActiveComposerContent) && pair.every(Boolean) && pair.includes(input.conversationId);
}

export function shouldDeferParkedDraftHydration(
  input: ComposerFacts & { composerFocused?: boolean; lastEditAtMs?: number | null },
): boolean {
  if (input.isTyping) return true;
  const activity = { composerDomFocused: input.composerFocused, lastEditAtMs: input.lastEditAtMs };
  return Boolean(input.hasActiveComposerContent) && isComposerActivelyEditing(activity);
}

/** True when a draft with text was loaded and the composer is still empty. */
export function shouldRetryParkedDraftHydration(input: {
  hydratedDraftId?: MaybeId;
  conversationId?: MaybeId;
  draftPromptText?: MaybeText;
  liveComposerPlainText?: MaybeText;
}): boolean {
  return (
    hasHydratedParkedDraftForView(input.hydratedDraftId, input.conversationId) &&
    !isBlank(input.draftPromptText) &&
    isBlank(input.liveComposerPlainText)
  );
}

/** Whether a composer that lost its content, through no doing of the user, may be filled again. */
export function shouldAllowDraftRehydrationAfterClear(
  input: ComposerFacts & {
    hydrationLatchSet?: boolean;
    composerWasPreviouslyNonEmpty?: boolean;
    draftPromptText?: MaybeText;
  },
): boolean {
  if (input.hasActiveComposerContent || input.isTyping || input.userIntentionallyEmptied) return false;
  return Boolean(input.hydrationLatchSet && input.composerWasPreviouslyNonEmpty) && !isBlank(input.draftPromptText);
}

/** Leaving a surface that was stored as a draft resets nothing. */
export function shouldResetDraftHydrationLatch(input: {
  previousViewId?: MaybeId;
  nextViewId?: MaybeId;
  inPlaceMaterializeFromId?: MaybeId;
}): boolean {
  const { previousViewId = null, nextViewId = null } = input;
  return previousViewId !== nextViewId && !isSameId(input.inPlaceMaterializeFromId, previousViewId);
}

/** True when another chat is shown, not the same one under a new id. */
export function shouldResetDiscardHadContentLatch(
  input: InPlacePair & { previousConversation?: MaybeConversation; nextConversationId?: MaybeId },
): boolean {
  const { previousConversation, nextConversationId: nextId = null } = input;
  const previousId = previousConversation?.id ?? null;
  return (
    previousId !== nextId &&
    !isOptimisticCreateRekey(previousConversation, nextId) &&
    !isInPlaceMaterializeRekey(input.inPlaceMaterializeFromId, previousId, nextId, input.inPlaceMaterializedDraftId)
  );
}
