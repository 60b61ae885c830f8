/** Both merges visit only the instance's own flags, so a level can neither add one nor switch one on. */
import { ownValue, presentRecords, recordFromKeys, recordIfPresent, type Maybe } from '@/library/values/records';
import { mergeBooleanOverride, partOf, type Partition, type Slices } from './combineValues';
import type { FeatureFlags } from './policyTypes';

export function mergeFeatureFlagsOverride(
  instanceFlags: Maybe<FeatureFlags>,
  ...levels: Partition<FeatureFlags>
): FeatureFlags {
  const instance = recordIfPresent(instanceFlags) ?? {};
  return recordFromKeys(Object.keys(instance), (key) =>
    mergeBooleanOverride(instance[key], ...partOf(levels, (flags) => ownValue(flags, key))),
  );
}

/** One level that says false switches a flag off. */
export function mergeFeatureFlagsRestrictOnly(
  instanceFlags: Maybe<FeatureFlags>,
  levelFlags: Slices<FeatureFlags>,
): FeatureFlags {
  const instance = recordIfPresent(instanceFlags) ?? {};
  const levels = presentRecords(levelFlags);
  return recordFromKeys(
    Object.keys(instance),
    (key) => instance[key] === true && levels.every((flags) => ownValue(flags, key) !== false),
  );
}
