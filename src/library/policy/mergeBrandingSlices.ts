import { asText } from '@/core/values/narrow';
import { presentRecords, unlessEmpty, withoutUnset } from '@/library/values/records';
import { mergeShallowRecord, type Slices } from './combineValues';
import type { Branding } from './policyTypes';

/** A level that sets no headline or subline keeps the earlier one; an empty text clears it. */
export function mergeBrandingSlices(slices: Slices<Branding>): Branding | null {
  const levels = presentRecords(slices);
  const texts = mergeShallowRecord(
    levels.map((level) =>
      withoutUnset({ portalHeadline: asText(level.portalHeadline), portalSubline: asText(level.portalSubline) }),
    ),
  );
  const instanceBanner = unlessEmpty(mergeShallowRecord(levels.map((level) => level.instanceBanner)));
  if (!texts.portalHeadline && !texts.portalSubline && !instanceBanner) return null;
  return withoutUnset<Branding>({ version: 1, ...texts, instanceBanner });
}
