import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { publicConfigQuery, usePublicConfig } from '@/api/sharedQueries';
import { completeUserControls } from '@/core/policy/completeUserControls';
import type { UserControls } from '@/core/policy/userControls';
import { useShownTogether } from '@/ui/feedback/useShownTogether';

// Unlike the rest of the configuration, a policy may change while somebody is signed in.
const POLICY_FRESHNESS_MS = 120_000;

/** Every gate is open while the configuration loads or after it failed. */
export function useUserControls(): UserControls {
  const fromServer = useQuery({ ...publicConfigQuery, staleTime: POLICY_FRESHNESS_MS }).data?.userControls;
  return useMemo(() => completeUserControls(fromServer), [fromServer]);
}

/** False, for three seconds at most, while the policy may still remove a part of the screen. */
export function useIsPolicySettled(): boolean {
  return useShownTogether(true, !usePublicConfig().isLoading);
}
