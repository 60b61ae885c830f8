import { createContext, useContext } from 'react';
import type {
  DirectLoginOutcome,
  DirectLoginRequest,
  EnterpriseSignInRequest,
  IdpSignInResult,
  SignedOutReason,
} from '@/core/auth/types';

export type AuthContextValue = {
  isAuthenticated: boolean;
  /** The stored session is being looked up, or a browser sign-in runs. */
  isLoading: boolean;
  /** The last failure of the look-up or of a browser sign-in. */
  error: string | null;
  /** Why the session ended, when the user didn't end it here. */
  signedOutNotice: SignedOutReason | null;
  refreshSession: () => Promise<void>;
  /**
   * Browser sign-in; a failure lands in `error`. Call it, like the two identity-provider operations,
   * straight from the tap: a browser allows the pop-up only then.
   */
  signIn: (portal?: string) => Promise<void>;
  /** Rejects only when the secure store fails or the portal sends no refresh token. */
  signInWithPassword: (request: DirectLoginRequest) => Promise<DirectLoginOutcome>;
  /** This and the next also reject when the browser blocks the pop-up, with a `SignInFailure`. */
  signInWithProvider: (providerId: string) => Promise<IdpSignInResult>;
  signInWithEnterpriseIdp: (request: EnterpriseSignInRequest) => Promise<IdpSignInResult>;
  /** Rejects when the secure store fails; the user then stays signed in. */
  signOut: () => Promise<void>;
  clearAuthError: () => void;
  clearSignedOutNotice: () => void;
};

export const AuthContext = createContext<AuthContextValue | null>(null);

export function useAuth(): AuthContextValue {
  const auth = useContext(AuthContext);
  if (!auth) throw new Error('useAuth must be used within AuthProvider');
  return auth;
}
