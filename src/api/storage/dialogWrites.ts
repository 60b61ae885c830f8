/*
 * The one queue for writes of a conversation's whole branched document.
 *
 * Such a write reads the document, changes it and puts it back, so it erases whatever the server stored in between.
 * The server stores a turn's answer up to some seconds after its stream has ended. A turn therefore holds the
 * document from its start until storage was seen to have its end, and writes wait for that, in their order.
 * A chat request, in turn, waits only for the write that is under way. The end of the session drops waiting writes.
 */
import { createSerialQueue } from '@/api/serialQueue';
import { onSessionEnd } from '@/api/session/sessionCleanup';

const createState = () => ({
  queue: createSerialQueue(),
  holds: new Map<string, Set<Promise<void>>>(),
  releases: new Set<() => void>(),
  underWay: new Map<string, Promise<unknown>>(),
});

let state = createState();

/** Keeps writes away until the function it gives is called. */
export function holdDialog(conversationId: string): () => void {
  const { holds, releases } = state;
  const held = holds.get(conversationId) ?? new Set();
  let resolveHold = () => {};
  const hold = new Promise<void>((resolve) => (resolveHold = resolve));
  function release() {
    if (!releases.delete(release)) return;
    held.delete(hold);
    if (held.size === 0) holds.delete(conversationId);
    resolveHold();
  }
  holds.set(conversationId, held.add(hold));
  releases.add(release);
  return release;
}

export function isDialogHeld(conversationId: string): boolean {
  return state.holds.has(conversationId);
}

/** `write` does its own read: only then does it work on what the writes before it have left. */
export function queueDialogWrite<T>(conversationId: string, write: () => Promise<T>): Promise<T> {
  const own = state;
  return own.queue.run(conversationId, async () => {
    for (let held = own.holds.get(conversationId); held; held = own.holds.get(conversationId)) await Promise.all(held);
    if (own !== state) throw new Error('The session ended before the change was saved.');
    const result = write();
    own.underWay.set(conversationId, result);
    return result.finally(() => own.underWay.delete(conversationId));
  });
}

export async function dialogWriteUnderWay(conversationId: string): Promise<void> {
  await state.underWay.get(conversationId)?.catch(() => undefined);
}

onSessionEnd(() => {
  const { releases } = state;
  state = createState();
  for (const release of Array.from(releases)) release();
});
