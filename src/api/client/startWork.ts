import { LostAnswerError } from '@/core/portal/LostAnswerError';
import { isFromNetwork } from '@/core/portal/networkErrors';
import { isRecord } from '@/core/values/narrow';
import { ApiError } from './ApiError';
import { sendJson } from './apiRequest';
import { FailedRefreshError } from './FailedRefreshError';
import { TimeoutError } from './TimeoutError';

/** With these a proxy tells that the portal behind it hasn't answered. The portal's own refusal is a record. */
const GATEWAY_FAILURES = [502, 504];

function isAnswered(error: unknown): boolean {
  if (error instanceof FailedRefreshError) return true;
  if (error instanceof ApiError) return !GATEWAY_FAILURES.includes(error.status) || isRecord(error.payload);
  return !isFromNetwork(error) && !(error instanceof TimeoutError);
}

/** A browser without any network sends nothing. A phone doesn't tell. */
const isOffline = () => globalThis.navigator?.onLine === false;

/** Asks for work that mustn't be started twice by mistake. `limitMs` as in `apiRequest`. */
export async function startWork(path: string, body: unknown, limitMs: number): Promise<unknown> {
  const wasOffline = isOffline();
  try {
    return await sendJson('POST', path, body, { limitMs });
  } catch (error) {
    throw (wasOffline && isOffline()) || isAnswered(error) ? error : new LostAnswerError('The answer got lost.');
  }
}
