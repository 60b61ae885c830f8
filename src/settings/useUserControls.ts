import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { publicConfigQuery } from '@/api/sharedQueries';
import { completeUserControls } from '@/core/policy/completeUserControls';
import type { UserControls } from '@/core/policy/userControls';

// Unlike the rest of the configuration, a policy may change while somebody is signed in.
const POLICY_FRESHNESS_MS = 120_000;

/** Every gate is open while the configuration loads or after it failed. */
export function useUserControls(): UserControls {
  const fromServer = useQuery({ ...publicConfigQuery, staleTime: POLICY_FRESHNESS_MS }).data?.userControls;
  return useMemo(() => completeUserControls(fromServer), [fromServer]);
}
