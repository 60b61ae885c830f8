import { asList } from '@/core/values/narrow';
import { asBoolean, presentRecords, recordIfPresent, type Maybe } from '@/library/values/records';
import type { ControlVisibility } from './policyTypes';

export type Slices<Slice> = Maybe<readonly Maybe<Slice>[]>;

/** The arguments of every partition merge. */
export type Partition<Slice> = [base?: Maybe<Slice>, groups?: Slices<Slice>, user?: Maybe<Slice>];

const MOST_OPEN_FIRST: readonly ControlVisibility[] = ['editable', 'readonly', 'hidden'];

export function asVisibility(value: unknown): ControlVisibility | undefined {
  return MOST_OPEN_FIRST.find((visibility) => visibility === value);
}

/** "editable" when none is given. */
export function mergeVisibilityMostOpen(visibilities: Slices<unknown>): ControlVisibility {
  return MOST_OPEN_FIRST.find((visibility) => asList(visibilities).includes(visibility)) ?? 'editable';
}

export function mergeBooleanMostPermissive(values: Slices<unknown>): boolean | undefined {
  return [true, false].find((value) => asList(values).includes(value));
}

/** The user's value, else the most permissive of the groups', else the base's. */
export function overrideBoolean(...[base, groups, user]: Partition<unknown>): boolean | undefined {
  return asBoolean(user) ?? mergeBooleanMostPermissive(groups) ?? asBoolean(base);
}

/** A policy can switch off what the instance offers (`cap`), and never switch on what it lacks. */
export function mergeBooleanOverride(cap: Maybe<boolean>, ...levels: Partition<unknown>): boolean {
  return cap === true && (overrideBoolean(...levels) ?? true);
}

/** Later keys replace earlier ones. Going through entries keeps an own "__proto__" key from becoming the prototype. */
export function mergeShallowRecord<Value extends object>(records: Slices<Value>): Partial<Value> {
  return Object.fromEntries(presentRecords(records).flatMap((record) => Object.entries(record))) as Partial<Value>;
}

/** Narrows each level of a partition to one of its parts. Levels that are no records count as absent. */
export function partOf<Slice extends object, Part>(
  [base, groups, user]: Partition<Slice>,
  read: (slice: Slice) => Part,
): [base: Part | undefined, groups: Part[], user: Part | undefined] {
  const readIfPresent = (slice: Maybe<Slice>) => presentRecords([slice]).map(read)[0];
  return [readIfPresent(base), presentRecords(groups).map(read), readIfPresent(user)];
}

/** The user's slice whole, else the aggregate of the groups that have one, else the base's. */
export function chooseSlice<Slice extends object>(
  [base, groups, user]: Partition<Slice>,
  aggregate: (groups: Slice[]) => Slice,
): Slice | undefined {
  const groupSlices = presentRecords(groups);
  return recordIfPresent(user) ?? (groupSlices.length > 0 ? aggregate(groupSlices) : recordIfPresent(base));
}
