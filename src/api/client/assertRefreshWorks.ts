import type { RefreshOutcome } from '@/api/session/refreshTokens';
import { ApiError } from './ApiError';
import { formatApiErrorMessage } from './formatApiErrorMessage';

/** A portal that fails to renew a token is out of order. "Unauthorized", its answer before that, would blame the user. */
export function assertRefreshWorks(outcome: RefreshOutcome): void {
  if (outcome.kind !== 'transient' || outcome.reason !== 'server' || outcome.status < 500) return;
  throw new ApiError(formatApiErrorMessage(undefined, outcome.status), outcome.status);
}
