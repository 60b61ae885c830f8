/** Data sources and MCP servers are restricted by the same three lists, under different names. */
import { textsIn } from '@/core/values/narrow';
import { presentRecords } from '@/library/values/records';
import { chooseSlice, partOf, type Partition, type Slices } from './combineValues';
import { intersection, union, without } from './idLists';
import type { DataSourceLists, DataSourcePolicy, McpServerLists, McpServerPolicy } from './policyTypes';

export type EffectiveDataSourcePolicy = DataSourceLists & { hasRestrictions: boolean };
export type EffectiveMcpServerPolicy = McpServerLists & { hasRestrictions: boolean };

type AccessLists = Record<'allowed' | 'denied' | 'groups', string[]>;

function toLists(allowed?: unknown, denied?: unknown, groups?: unknown): AccessLists {
  return { allowed: textsIn(allowed), denied: textsIn(denied), groups: textsIn(groups) };
}

const sourceLists = (slice: DataSourcePolicy) =>
  toLists(slice.allowedSourceIds, slice.deniedSourceIds, slice.allowedGroups);

const serverLists = (slice: McpServerPolicy) =>
  toLists(slice.allowedServerIds, slice.deniedServerIds, slice.allowedGroups);

function restricts(lists: AccessLists): boolean {
  return Object.values(lists).some((list) => list.length > 0);
}

/** Denials always add up, and beat every allowance. */
function combine(levels: AccessLists[], combineAllowed: (lists: string[][]) => string[]): AccessLists {
  const denied = union(levels.map((level) => level.denied));
  return {
    allowed: without(combineAllowed(levels.map((level) => level.allowed)), denied),
    denied,
    groups: combineAllowed(levels.map((level) => level.groups)),
  };
}

/** One group without any restriction lifts those of the others. */
function chooseLists(levels: Partition<AccessLists>): AccessLists {
  return chooseSlice(levels, (groups) => (groups.every(restricts) ? combine(groups, union) : toLists())) ?? toLists();
}

function toDataSourcePolicy(lists: AccessLists, hasRestrictions: boolean): EffectiveDataSourcePolicy {
  return {
    allowedSourceIds: lists.allowed,
    deniedSourceIds: lists.denied,
    allowedGroups: lists.groups,
    hasRestrictions,
  };
}

export function mergeDataSourcePoliciesOverride(...levels: Partition<DataSourcePolicy>): EffectiveDataSourcePolicy {
  const lists = chooseLists(partOf(levels, sourceLists));
  return toDataSourcePolicy(lists, restricts(lists));
}

/** The stacked merge: allowed is what every level with a list of its own allows. */
export function mergeDataSourcePolicies(slices: Slices<DataSourcePolicy>): EffectiveDataSourcePolicy {
  const levels = presentRecords(slices).map(sourceLists);
  return toDataSourcePolicy(combine(levels, intersection), levels.some(restricts));
}

export function mergeMcpServerPoliciesOverride(...levels: Partition<McpServerPolicy>): EffectiveMcpServerPolicy {
  const lists = chooseLists(partOf(levels, serverLists));
  return {
    allowedServerIds: lists.allowed,
    deniedServerIds: lists.denied,
    allowedGroups: lists.groups,
    hasRestrictions: restricts(lists),
  };
}
