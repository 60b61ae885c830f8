import { queryOptions } from '@tanstack/react-query';
import { apiRequest } from '@/api/client/apiRequest';
import { queryKeys } from '@/api/queryKeys';
import { normalizePortalVersion, type PortalVersion } from '@/core/portal/portalVersion';

const ONE_HOUR_MS = 3_600_000;

/** Null when the portal names no usable version. */
export async function fetchPortalVersion(): Promise<PortalVersion | null> {
  return normalizePortalVersion(await apiRequest('/api/version'));
}

export const portalVersionQuery = queryOptions({
  queryKey: queryKeys.portalVersion,
  queryFn: () => fetchPortalVersion(),
  staleTime: ONE_HOUR_MS,
  gcTime: Infinity,
});
