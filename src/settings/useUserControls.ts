import { useMemo } from 'react';
import { usePublicConfig } from '@/api/sharedQueries';
import { completeUserControls } from '@/core/policy/completeUserControls';
import type { UserControls } from '@/core/policy/userControls';

/** Every gate is open while the configuration loads or after it failed. */
export function useUserControls(): UserControls {
  const fromServer = usePublicConfig().data?.userControls;
  return useMemo(() => completeUserControls(fromServer), [fromServer]);
}
