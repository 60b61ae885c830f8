/*
 * For a lost connection a browser throws a `TypeError`, as every engine does for most faults in the app's own code, and
 * a phone throws an `Error` in the user's language. So whatever calls the network notes what that call threw.
 */
import { isAbortError } from '@/core/values/errors';
import { isRecord } from '@/core/values/narrow';

const thrownByNetwork = new WeakSet<object>();

/** Waits for a `fetch`, or for a piece of its answer. */
export async function fromNetwork<Answer>(call: Promise<Answer>): Promise<Answer> {
  try {
    return await call;
  } catch (error) {
    if (isRecord(error) && !isAbortError(error)) thrownByNetwork.add(error);
    throw error;
  }
}

export function isFromNetwork(error: unknown): boolean {
  return isRecord(error) && thrownByNetwork.has(error);
}
