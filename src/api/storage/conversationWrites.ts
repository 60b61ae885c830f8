/*
 * The one write queue of each conversation. Every PATCH and every read-and-PUT runs in it, one at a time and in the
 * order in which they were requested, so a slow write can't overwrite a later one. Its requests have a time limit.
 *
 * A whole-document write reads the document, changes it and puts it back, so it erases whatever the server stored in
 * between, and the server stores a turn's answer up to some seconds after its stream has ended. A turn therefore holds
 * the document from its start until its completion check is over. Whole-document writes wait for that outside the
 * queue, in their order, so that a PATCH during an answer goes out at once. A chat request, in turn, waits only for the
 * whole-document write that is under way. The end of the session drops all waiting writes.
 *
 * A turn of another device holds nothing here, but the document says that one is running. A write that has read such a
 * document throws `AnswerUnderWayError`. It then gives up its place and is tried again after growing
 * pauses, until it is refused.
 */
import { createSerialQueue } from '@/api/serialQueue';
import { perSession, requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { wait } from '@/platform/wait';

/** Another device's answer is waited for during one minute. */
const PAUSES_MS = [1000, 2000, 4000, 8000, 15_000, 30_000];

/** To write the whole document now would erase the answer that is being written. */
export class AnswerUnderWayError extends Error {
  override name = 'AnswerUnderWayError';
}

const sessionState = perSession(() => ({
  writes: createSerialQueue(),
  waitingDialogWrites: createSerialQueue(),
  holds: new Map<string, Set<Promise<void>>>(),
  underWay: new Map<string, Promise<unknown>>(),
}));

/** `patchConversation` queues itself: calling it inside `write` would wait for ever. */
export function queueConversationWrite<T>(conversationId: string, write: () => Promise<T>): Promise<T> {
  const sessionEnded = sessionSignal();
  return sessionState().writes.run(conversationId, () => {
    requireSession(sessionEnded);
    return write();
  });
}

/** Keeps whole-document writes away until the returned function is called or the session ends. */
export function holdDialog(conversationId: string): () => void {
  const sessionEnded = sessionSignal();
  const { holds } = sessionState();
  const held = holds.get(conversationId) ?? new Set();
  let resolveHold = () => {};
  const hold = new Promise<void>((resolve) => (resolveHold = resolve));
  function release() {
    if (!held.delete(hold)) return;
    if (held.size === 0) holds.delete(conversationId);
    sessionEnded.removeEventListener('abort', release);
    resolveHold();
  }
  holds.set(conversationId, held.add(hold));
  sessionEnded.addEventListener('abort', release);
  return release;
}

export function isDialogHeld(conversationId: string): boolean {
  return sessionState().holds.has(conversationId);
}

/** Resolves when the turns that hold the document now are over, with their completion checks. */
export async function untilDialogReleased(conversationId: string): Promise<void> {
  await Promise.all(Array.from(sessionState().holds.get(conversationId) ?? []));
}

/**
 * Queues a whole-document write. `write` does its own read, so that it works on what earlier writes have left. It can't
 * await `patchConversation`, which waits in the same queue.
 */
export function queueDialogWrite<T>(conversationId: string, write: () => Promise<T>): Promise<T> {
  const sessionEnded = sessionSignal();
  const { waitingDialogWrites, holds, underWay } = sessionState();

  async function writeUnlessHeld(): Promise<{ result: T } | { obstacle?: AnswerUnderWayError }> {
    // A turn may have begun while this write waited behind a PATCH.
    if (holds.has(conversationId)) return {};
    const result = write();
    underWay.set(conversationId, result);
    try {
      return { result: await result };
    } catch (error) {
      if (error instanceof AnswerUnderWayError) return { obstacle: error };
      throw error;
    } finally {
      underWay.delete(conversationId);
    }
  }

  return waitingDialogWrites.run(conversationId, async () => {
    const pausesMs = [...PAUSES_MS];
    for (;;) {
      await untilDialogReleased(conversationId);
      requireSession(sessionEnded);
      const outcome = await queueConversationWrite(conversationId, writeUnlessHeld);
      if ('result' in outcome) return outcome.result;
      if (!outcome.obstacle) continue;
      const pauseMs = pausesMs.shift();
      if (pauseMs === undefined) throw outcome.obstacle;
      await wait(pauseMs, sessionEnded);
    }
  });
}

export async function dialogWriteUnderWay(conversationId: string): Promise<void> {
  await sessionState()
    .underWay.get(conversationId)
    ?.catch(() => undefined);
}
