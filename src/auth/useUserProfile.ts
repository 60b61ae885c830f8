import { useQuery } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { loadTokens } from '@/api/session/tokenStore';
import { buildUserProfile, readIdTokenClaims } from '@/core/auth/claims';
import type { UserProfile } from '@/core/auth/types';

const NOTHING_KNOWN = buildUserProfile({});

async function readProfile(): Promise<UserProfile> {
  const tokens = await loadTokens().catch(() => null);
  return buildUserProfile(readIdTokenClaims(tokens?.idToken));
}

/** The signed-in user's name, e-mail and initial, as the stored identity token has them. */
export function useUserProfile(): UserProfile & { isLoading: boolean } {
  const { data = NOTHING_KNOWN, isLoading } = useQuery({
    queryKey: queryKeys.userProfile,
    queryFn: readProfile,
    staleTime: Infinity,
  });
  return { ...data, isLoading };
}
