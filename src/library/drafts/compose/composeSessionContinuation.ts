import { distinctIds, isSameId, type MaybeId } from './composeSessionIds';

type ComposeSessionContinuation = { fromId: string; toId: string };

let continuation: ComposeSessionContinuation | undefined;

/** Notes that the view's next change of id continues the same compose session. Only the latest note is kept. */
export function markComposeSessionContinuation(from: MaybeId, to: MaybeId): void {
  const [fromId, toId] = distinctIds(from, to);
  continuation = fromId && toId ? { fromId, toId } : undefined;
}

export function isComposeSessionContinuation(fromId: MaybeId, toId: MaybeId): boolean {
  return isSameId(fromId, continuation?.fromId) && isSameId(toId, continuation?.toId);
}

export function resetComposeSessionContinuationForTests(): void {
  continuation = undefined;
}
