import { asList, textsIn } from '@/core/values/narrow';
import { presentRecords, recordIfPresent, type Maybe } from '@/library/values/records';
import type { GroupPolicyLevel, PolicyLevel, PolicyStackDocument, UserPolicyLevel } from './policyTypes';

export type UserLevels = { base: PolicyLevel; groupLevels: GroupPolicyLevel[]; userLevel?: UserPolicyLevel };

type Levels = Maybe<readonly Maybe<PolicyLevel>[]>;

export function normalizeGroupPath(path: string): string {
  return path.replace(/^\/+/, '').toLowerCase();
}

export function groupsMatch(a: string, b: string): boolean {
  return normalizeGroupPath(a) === normalizeGroupPath(b);
}

/** The group levels come sorted by path, which is what "the last group" means in every merge. */
export function partitionLevelsForUser(
  document: Maybe<PolicyStackDocument>,
  userId: Maybe<string>,
  groups: Maybe<readonly string[]>,
): UserLevels {
  const userPaths = new Set(textsIn(groups).map(normalizeGroupPath));
  const pathOf = ({ group = '' }: GroupPolicyLevel) => normalizeGroupPath(group);
  const groupLevels = presentRecords(document?.groupPolicies)
    .filter((level) => typeof level.group === 'string' && userPaths.has(pathOf(level)))
    .sort((a, b) => pathOf(a).localeCompare(pathOf(b)));
  const userLevel = userId
    ? presentRecords(document?.userPolicies).find((level) => level.userId === userId)
    : undefined;
  return { base: recordIfPresent(document?.base) ?? {}, groupLevels, userLevel };
}

/** In the order that the stacked merges expect. */
export function collectPolicyLevelsForUser(...user: Parameters<typeof partitionLevelsForUser>): PolicyLevel[] {
  const { base, groupLevels, userLevel } = partitionLevelsForUser(...user);
  return presentRecords<PolicyLevel>([base, ...groupLevels, userLevel]);
}

/** An extractor returns one item for each level, undefined where the level lacks the slice. */
function extractor<Slice extends object>(sliceOf: (level: PolicyLevel) => Slice | undefined) {
  return (levels: Levels): (Slice | undefined)[] =>
    (asList(levels) as Maybe<PolicyLevel>[]).map((level) => recordIfPresent(sliceOf(level ?? {})));
}

export const extractFeatureFlagRestrictions = extractor((level) => level.featureFlags?.flags);
export const extractModelPolicySlices = extractor((level) => level.modelPolicy);
export const extractInstanceDefaultsSlices = extractor((level) => level.instanceDefaults);
export const extractBrandingSlices = extractor((level) => level.branding);
export const extractUserDefaultsSlices = extractor((level) => level.userDefaults);
export const extractDataSourcePolicySlices = extractor((level) => level.dataSourcePolicy);
export const extractMcpServerPolicySlices = extractor((level) => level.mcpServerPolicy);
export const extractToolPolicySlices = extractor((level) => level.toolPolicy);
export const extractUserControlsPolicySlices = extractor((level) => level.userControlsPolicy);
