export const SOCIAL_PROVIDER_ORDER = ['apple', 'x', 'linkedin', 'facebook', 'microsoft', 'google'] as const;

export type SocialProviderId = (typeof SOCIAL_PROVIDER_ORDER)[number];

export const SOCIAL_PROVIDER_LABELS: Record<SocialProviderId, string> = {
  apple: 'Apple',
  x: 'X',
  linkedin: 'LinkedIn',
  facebook: 'Facebook',
  microsoft: 'Microsoft',
  google: 'Google',
};

/** While the portal's list is not known, all are offered. */
export function orderEnabledProviders(enabled: Record<string, unknown> | null): SocialProviderId[] {
  return SOCIAL_PROVIDER_ORDER.filter((id) => !enabled || enabled[id] === true);
}
