import { isRecord } from '@/core/values/narrow';

export function readErrorStatus(error: unknown): number | null {
  return isRecord(error) && typeof error.status === 'number' ? error.status : null;
}

/** Some portals open the solution hub to their web client only. */
export function isWebPortalOnlyAccessError(error: unknown): boolean {
  const status = readErrorStatus(error);
  return status === 401 || status === 403;
}

export function shouldRetrySolutionHubQuery(failureCount: number, error: unknown): boolean {
  return failureCount < 1 && !isWebPortalOnlyAccessError(error);
}
