/** The token record in the secure store. Times are ISO 8601. */
export type StoredTokens = {
  accessToken: string;
  refreshToken?: string;
  idToken?: string;
  tokenType: 'Bearer';
  accessTokenExpiresAt?: string;
  refreshTokenExpiresAt?: string;
};

/** What a token endpoint answers. Lifetimes are in seconds. */
export type TokenResponse = {
  access_token: string;
  refresh_token?: string;
  id_token?: string;
  expires_in?: number;
  refresh_expires_in?: number;
};

/** Not set: a refresh sends the configured client id. Set to null: it sends none at all. */
export type StoredAuthClientId = { set: boolean; clientId: string | null };

export type SignedOutReason = 'sessionExpired' | 'authLoop' | 'otherTab' | 'notStored';

export type DirectLoginRequest = { email: string; password: string; otpCode?: string; baseUrl?: string };

export type DirectLoginOutcome =
  | { kind: 'success' }
  | { kind: 'otpRequired' }
  | { kind: 'invalidOtp' }
  | { kind: 'invalidCredentials' }
  | { kind: 'emailNotVerified'; email: string }
  | { kind: 'accountRecovery'; recoveryEmailSent: boolean }
  | { kind: 'error'; message?: string };

export type EnterpriseSignInRequest = { instanceDomain: string; email: string; idpHint?: string; locale?: string };

export type IdpSignInErrorCode = 'initiate' | 'provider' | 'tokens' | 'state';

export type IdpSignInResult =
  | { status: 'success'; email?: string }
  | { status: 'cancelled' }
  | { status: 'error'; code: IdpSignInErrorCode };

/** Provider id → whether the portal offers it. */
export type OAuthProviders = Record<string, boolean>;

export type UserProfile = { displayName: string; email?: string; firstName: string; initial: string; lastName: string };
