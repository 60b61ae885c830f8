/*
 * Keeps a draft from being overwritten or discarded by a composer that hasn't loaded it yet. There is one gate in a
 * process. A host that hands in its session store has it mirrored there, so that it outlives a reload.
 */
import type { MaybeConversation } from '@/core/conversations/types';
import { asRecord, asText } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { isDraftChat } from '@/library/conversations/lifecycle/conversationKinds';
import { attempt, type SessionDraftStore } from '@/library/drafts/sessionDrafts';
import { draftConversationNeedsPayloadLoad, type ComposerHydrationPhase } from './hydrationRules';

const STORE_KEY = 'quorvel.draftComposerHydrationGate';
const PHASES: readonly ComposerHydrationPhase[] = ['idle', 'loading_draft', 'done'];

type DraftComposerHydrationGate = { conversationId: string | null; phase: ComposerHydrationPhase };

const IDLE: DraftComposerHydrationGate = { conversationId: null, phase: 'idle' };

let gate = IDLE;

/** A valid stored record wins over the one in memory. */
function readGate(store?: SessionDraftStore): DraftComposerHydrationGate {
  const stored = asRecord(parseJson(attempt(() => store?.getItem(STORE_KEY)) ?? ''));
  const phase = PHASES.find((known) => known === stored?.phase);
  if (phase) gate = { conversationId: asText(stored?.conversationId) ?? null, phase };
  return gate;
}

export function setDraftComposerHydrationGate(next: DraftComposerHydrationGate, store?: SessionDraftStore): void {
  gate = next;
  attempt(() => store?.setItem(STORE_KEY, JSON.stringify(next)));
}

export function syncDraftComposerHydrationGate(
  { conversationId = null, phase }: { conversationId?: string | null; phase: ComposerHydrationPhase },
  store?: SessionDraftStore,
): void {
  setDraftComposerHydrationGate({ conversationId, phase }, store);
}

export function getDraftComposerHydrationGateForTests(store?: SessionDraftStore): DraftComposerHydrationGate {
  return readGate(store);
}

export function resetDraftComposerHydrationGateForTests(store?: SessionDraftStore): void {
  gate = IDLE;
  attempt(() => store?.removeItem(STORE_KEY));
}

function hydrationOf(conversation: MaybeConversation, store?: SessionDraftStore): 'loading' | 'notShown' | 'settled' {
  if (!conversation?.id || !isDraftChat(conversation)) return 'settled';
  if (draftConversationNeedsPayloadLoad(conversation)) return 'loading';
  const { conversationId, phase } = readGate(store);
  if (conversationId !== conversation.id) return 'notShown';
  return phase === 'loading_draft' ? 'loading' : 'settled';
}

/** A draft that the gate doesn't name waits too: the composer holds something else. */
export function shouldDeferDraftPersistenceForHydration(
  input: { conversation: MaybeConversation; explicitPark?: boolean },
  store?: SessionDraftStore,
): boolean {
  return !input.explicitPark && hydrationOf(input.conversation, store) !== 'settled';
}

/** Unlike a save, a discard waits only while the draft loads. */
export function shouldDeferDiscardParkedDraftForHydration(
  input: { conversation: MaybeConversation },
  store?: SessionDraftStore,
): boolean {
  return hydrationOf(input.conversation, store) === 'loading';
}
