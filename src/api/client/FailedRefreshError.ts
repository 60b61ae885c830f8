import type { RefreshOutcome } from '@/api/session/refreshTokens';
import { ApiError } from './ApiError';
import { formatApiErrorMessage } from './formatApiErrorMessage';

/** The portal refused a request for its old token, and then failed to renew that. So the request has done nothing. */
export class FailedRefreshError extends ApiError {}

/** The "Unauthorized" of the refused request would blame the user for a portal that is out of order. */
export function assertRefreshWorks(outcome: RefreshOutcome): void {
  if (outcome.kind !== 'transient' || outcome.reason !== 'server' || outcome.status < 500) return;
  throw new FailedRefreshError(formatApiErrorMessage(undefined, outcome.status), outcome.status);
}
