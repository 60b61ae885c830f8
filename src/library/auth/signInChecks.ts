import { SOCIAL_PROVIDER_ORDER, type SocialProviderId } from '@/core/auth/socialProviders';
import { isReached } from '@/core/auth/tokenRules';
import type { StoredTokens } from '@/core/auth/types';

export function isSocialProviderId(value: unknown): value is SocialProviderId {
  return SOCIAL_PROVIDER_ORDER.some((id) => id === value);
}

export function isRefreshTokenExpired(tokens: StoredTokens | null | undefined, now = Date.now()): boolean {
  return isReached(tokens?.refreshTokenExpiresAt, now);
}
