/** The conversations for which no draft may be written: the one being created, and those just deleted. */
import { isSameId, type MaybeId } from '@/library/drafts/compose/composeSessionIds';

/** How long a host should keep a deleted conversation's id in the set that it binds here. */
export const RECENTLY_DELETED_SUPPRESSION_MS = 30_000;

type IdSetRef = { readonly current: ReadonlySet<string> };

let createInFlightId: string | null = null;
let recentlyDeleted: IdSetRef = { current: new Set() };

export function markConversationCreateInFlight(id: string): void {
  createInFlightId = id;
}

/** With an id, a later creation's mark is left alone. */
export function clearConversationCreateInFlight(id?: MaybeId): void {
  if (!id || id === createInFlightId) createInFlightId = null;
}

export function isConversationCreateInFlight(id: MaybeId): boolean {
  return isSameId(id, createInFlightId);
}

export function resetConversationCreateInFlightForTests(): void {
  clearConversationCreateInFlight();
}

/** The host goes on owning the set, which is read anew at every call. */
export function bindDraftDeleteSuppressionRef(holder: IdSetRef): void {
  recentlyDeleted = holder;
}

export function isDraftPersistenceSuppressed(id: MaybeId): boolean {
  return id ? recentlyDeleted.current.has(id) : false;
}

export function isAnyDraftPersistenceSuppressed(ids: readonly MaybeId[]): boolean {
  return ids.some(isDraftPersistenceSuppressed);
}

export function resetDraftDeleteSuppressionForTests(): void {
  bindDraftDeleteSuppressionRef({ current: new Set() });
}
