import { shouldRefreshAccessToken } from '@/core/auth/tokenRules';
import type { StoredTokens } from '@/core/auth/types';
import { forceLogout } from './forceLogout';
import { NO_REFRESH, refreshAccessTokenOutcome, type RefreshOutcome } from './refreshTokens';
import { sessionSignal } from './sessionSignal';
import { loadTokens } from './tokenStore';

/**
 * Binds a request to the session it began in. Once that session has ended or changed it returns no token
 * and starts no refresh: a late answer must not carry one user's data into another's account.
 */
export type BoundSession = {
  /** The stored access token as it is. */
  accessToken: () => Promise<string | undefined>;
  /** The access token, refreshed first when it is about to run out. */
  freshAccessToken: () => Promise<string | undefined>;
  /** Runs or joins the shared refresh. Send again only on "refreshed", and only once. */
  refresh: () => Promise<RefreshOutcome>;
  /** Ends the session that the answered send belonged to, and no newer one. */
  forceLogout: (sentToken: string | undefined) => Promise<void>;
};

/** Call it first thing, before `getBaseUrl`, so that address and token belong to the same session. */
export function bindSession(): BoundSession {
  const sessionEnded = sessionSignal();
  const isCurrent = () => !sessionEnded.aborted;

  async function ownTokens(): Promise<StoredTokens | null> {
    const tokens = await loadTokens();
    return isCurrent() ? tokens : null;
  }

  async function accessToken(): Promise<string | undefined> {
    return (await ownTokens())?.accessToken || undefined;
  }

  async function refresh(): Promise<RefreshOutcome> {
    if (!isCurrent()) return NO_REFRESH;
    const outcome = await refreshAccessTokenOutcome();
    return outcome.kind === 'refreshed' && !isCurrent() ? NO_REFRESH : outcome;
  }

  return {
    accessToken,
    refresh,

    async freshAccessToken() {
      const tokens = await ownTokens();
      if (!shouldRefreshAccessToken(tokens)) return tokens?.accessToken || undefined;
      const outcome = await refresh();
      return outcome.kind === 'refreshed' ? outcome.tokens.accessToken : accessToken();
    },

    async forceLogout(sentToken) {
      const storedToken = (await loadTokens())?.accessToken;
      const isOutdatedAnswer = sentToken ? sentToken !== storedToken : !isCurrent();
      if (storedToken && isOutdatedAnswer) return;
      await forceLogout();
    },
  };
}
