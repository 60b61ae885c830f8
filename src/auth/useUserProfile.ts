import { useEffect, useState } from 'react';
import { loadTokens } from '@/api/session/tokenStore';
import { buildUserProfile, readIdTokenClaims } from '@/core/auth/claims';
import type { UserProfile } from '@/core/auth/types';

const NOTHING_KNOWN = buildUserProfile({});

/** The signed-in user's name, e-mail and initial, read once from the stored identity token. */
export function useUserProfile(): UserProfile & { isLoading: boolean } {
  const [profile, setProfile] = useState<UserProfile>();

  useEffect(() => {
    let isShown = true;
    void loadTokens()
      .catch(() => null)
      .then((tokens) => {
        if (isShown) setProfile(buildUserProfile(readIdTokenClaims(tokens?.idToken)));
      });
    return () => {
      isShown = false;
    };
  }, []);

  return { ...(profile ?? NOTHING_KNOWN), isLoading: !profile };
}
