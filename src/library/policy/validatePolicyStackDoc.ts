import { asRecord, asText } from '@/core/values/narrow';
import { presentRecords, type Maybe } from '@/library/values/records';
import {
  isPolicyStackBrandingKey,
  isPolicyStackFeatureFlagKey,
  isPolicyStackInstanceBannerKey,
  labelForPolicyStackBrandingField,
  labelForPolicyStackFeatureFlag,
} from './policyKeys';
import type { PolicyLevel, PolicyStackDocument } from './policyTypes';

export type PolicyIssue = { path: string; flagKey?: string; message: string };

const UNSUPPORTED = 'is not supported in policy storage.';

function unlistedKeys(record: unknown, isListed: (key: string) => boolean): string[] {
  return Object.keys(asRecord(record) ?? {}).filter((key) => !isListed(key));
}

function levelIssues(scope: string, { featureFlags, branding }: PolicyLevel): PolicyIssue[] {
  return [
    ...unlistedKeys(featureFlags?.flags, isPolicyStackFeatureFlagKey).map((key) => ({
      path: `${scope}.featureFlags.flags.${key}`,
      flagKey: key,
      message: `${scope} → Features → ${labelForPolicyStackFeatureFlag(key)} (${key}) ${UNSUPPORTED}`,
    })),
    ...unlistedKeys(branding, isPolicyStackBrandingKey).map((key) => ({
      path: `${scope}.branding.${key}`,
      message: `${scope} → Branding → ${labelForPolicyStackBrandingField(key)} (${key}) ${UNSUPPORTED}`,
    })),
    ...unlistedKeys(branding?.instanceBanner, isPolicyStackInstanceBannerKey).map((key) => ({
      path: `${scope}.branding.instanceBanner.${key}`,
      message: `${scope} → Branding → Login notification → ${key} ${UNSUPPORTED}`,
    })),
  ];
}

function scopeLabel(kind: 'Group' | 'User', name: string | undefined): string {
  return asText(name) ? `${kind} "${name}"` : `${kind} policy`;
}

/** Reports every key that policy storage doesn't accept. Values aren't checked. */
export function validatePolicyStackDoc(document: Maybe<PolicyStackDocument>): {
  valid: boolean;
  issues: PolicyIssue[];
} {
  const issues = [
    ...levelIssues('Instance default', document?.base ?? {}),
    ...presentRecords(document?.groupPolicies).flatMap((level) => levelIssues(scopeLabel('Group', level.group), level)),
    ...presentRecords(document?.userPolicies).flatMap((level) => levelIssues(scopeLabel('User', level.userId), level)),
  ];
  return { valid: issues.length === 0, issues };
}
