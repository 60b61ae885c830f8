import { useQueryClient } from '@tanstack/react-query';
import { useCallback, useEffect, useMemo, useState, type ReactNode } from 'react';
import { resetAuthLoopBreaker, subscribeSessionEvents } from '@/api/session/forceLogout';
import { getSecureValue, hasStoredSession, leaveSession, onSessionLeft, takeUnstored } from '@/api/session/tokenStore';
import { claimDeviceForAccount, finishInterruptedClaim } from '@/auth/account/claimDeviceForAccount';
import { clearSessionCaches, performSignOut } from '@/auth/account/endSession';
import { signInWithEnterpriseIdp, signInWithSocialProvider } from '@/auth/flows/identityProviderSignIn';
import { performDirectLogin } from '@/auth/flows/performDirectLogin';
import { signInWithBrimora } from '@/auth/flows/signInWithBrimora';
import { describeSignInError, SignInFailure } from '@/core/auth/SignInFailure';
import type { IdpSignInResult } from '@/core/auth/types';
import { errorMessage } from '@/core/values/errors';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { secureKeys } from '@/platform/secureStore/secureKeys';
import { AuthContext, type AuthContextValue } from './useAuth';

type SessionState = Pick<AuthContextValue, 'isAuthenticated' | 'isLoading' | 'error' | 'signedOutNotice'>;
type SessionOperations = Omit<AuthContextValue, keyof SessionState>;

const CHECKING: SessionState = { isAuthenticated: false, isLoading: true, error: null, signedOutNotice: null };

async function checkStoredSession(): Promise<Partial<SessionState>> {
  try {
    const [isAuthenticated] = await Promise.all([hasStoredSession(), finishInterruptedClaim()]);
    return { isAuthenticated, isLoading: false, error: null };
  } catch (error) {
    return { isAuthenticated: false, isLoading: false, error: errorMessage(error, 'Unable to load session') };
  }
}

/** For a tab that may have missed a sign-out or a sign-in. */
async function followStoredSession(isSignedIn: boolean): Promise<void> {
  // Without tokens, `hasStoredSession` first waits for another tab to announce a sign-out. The account would stay on
  // screen for that time.
  if (!(await getSecureValue(secureKeys.tokens))) return leaveSession('notStored');
  if (!isSignedIn || !(await hasStoredSession())) browserTabs.restart();
}

/** Decides whether the app is signed in. It clears the server-state cache, so it sits inside that provider. */
export function AuthProvider({ children }: { children: ReactNode }) {
  const cache = useQueryClient();
  const { t } = useTranslation();
  const [state, setState] = useState(CHECKING);
  const update = useCallback((change: Partial<SessionState>) => setState((was) => ({ ...was, ...change })), []);

  useEffect(() => {
    void checkStoredSession().then(update);
    return subscribeSessionEvents(({ reason }) => {
      clearSessionCaches(cache);
      update({ isAuthenticated: false, signedOutNotice: reason });
    });
  }, [cache, update]);

  useEffect(() => {
    const stops = [
      onSessionLeft((reason) => {
        clearSessionCaches(cache);
        setState((was) => (was.isAuthenticated ? { ...was, isAuthenticated: false, signedOutNotice: reason } : was));
      }),
      browserTabs.subscribe((change) => {
        if (typeof change === 'object') return takeUnstored(change);
        if (change === 'notStored') return void followStoredSession(state.isAuthenticated).catch(() => undefined);
        leaveSession();
        if (change === 'signedIn') browserTabs.restart();
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }, [cache, state.isAuthenticated]);

  const operations = useMemo((): SessionOperations => {
    async function refreshSession() {
      update({ isLoading: true });
      update(await checkStoredSession());
    }

    async function afterSignIn() {
      resetAuthLoopBreaker();
      await claimDeviceForAccount();
      // Announced only after the claim: another tab restarts at this, and would otherwise find the previous account's
      // texts.
      browserTabs.announce('signedIn');
      // Whatever was cached since the last session ended is another portal's, or a late write of that session.
      cache.clear();
      update({ signedOutNotice: null });
      await refreshSession();
    }

    async function afterProviderSignIn(result: IdpSignInResult) {
      if (result.status === 'success') await afterSignIn();
      return result;
    }

    return {
      refreshSession,
      async signIn(portal) {
        update({ isLoading: true, error: null });
        try {
          await signInWithBrimora(portal);
          await afterSignIn();
        } catch (error) {
          const message = describeSignInError(error, t);
          update({ isLoading: false, error: error instanceof SignInFailure ? message : failureText(error, message) });
        }
      },
      async signInWithPassword(request) {
        const outcome = await performDirectLogin(request);
        if (outcome.kind === 'success') await afterSignIn();
        return outcome;
      },
      signInWithProvider: (providerId) => signInWithSocialProvider(providerId).then(afterProviderSignIn),
      signInWithEnterpriseIdp: (request) => signInWithEnterpriseIdp(request).then(afterProviderSignIn),
      async signOut() {
        await performSignOut(cache);
        update({ isAuthenticated: false });
      },
      clearAuthError: () => update({ error: null }),
      clearSignedOutNotice: () => update({ signedOutNotice: null }),
    };
  }, [cache, t, update]);

  const value = useMemo(() => ({ ...state, ...operations }), [state, operations]);
  return <AuthContext value={value}>{children}</AuthContext>;
}
