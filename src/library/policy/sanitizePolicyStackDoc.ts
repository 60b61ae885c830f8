import { isRecord } from '@/core/values/narrow';
import { recordIfPresent, unlessEmpty, type Maybe } from '@/library/values/records';
import { isPolicyStackFeatureFlagKey } from './policyKeys';
import type { FeatureFlags, PolicyLevel, PolicyStackDocument } from './policyTypes';

export function sanitizePolicyStackFeatureFlags(flags: Maybe<FeatureFlags>): FeatureFlags | undefined {
  const listed = Object.entries(recordIfPresent(flags) ?? {}).filter(([key]) => isPolicyStackFeatureFlagKey(key));
  return unlessEmpty(Object.fromEntries(listed));
}

function sanitizeLevel(level: PolicyLevel): PolicyLevel {
  if (!isRecord(level?.featureFlags?.flags)) return level;
  const { featureFlags, ...otherSlices } = level;
  const flags = sanitizePolicyStackFeatureFlags(featureFlags.flags);
  return flags ? { ...level, featureFlags: { ...featureFlags, flags } } : otherSlices;
}

/** Strips unlisted feature flags from every level. Branding is only validated, never stripped. */
export function sanitizePolicyStackDoc(document: Maybe<PolicyStackDocument>): PolicyStackDocument {
  const { base, groupPolicies, userPolicies } = document ?? {};
  return {
    ...recordIfPresent(document),
    base: sanitizeLevel(recordIfPresent(base) ?? {}),
    ...(Array.isArray(groupPolicies) && { groupPolicies: groupPolicies.map(sanitizeLevel) }),
    ...(Array.isArray(userPolicies) && { userPolicies: userPolicies.map(sanitizeLevel) }),
  };
}
