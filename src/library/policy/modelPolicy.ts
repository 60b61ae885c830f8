import { textsIn } from '@/core/values/narrow';
import { presentRecords } from '@/library/values/records';
import { chooseSlice, type Partition, type Slices } from './combineValues';
import { intersection, union, without } from './idLists';
import type { EffectiveModelPolicy, ModelPolicy } from './policyTypes';

type Combine = (lists: string[][]) => string[];

function toEffective(slice: ModelPolicy = {}): EffectiveModelPolicy {
  const { mode } = slice;
  const enforce = slice.enforce === true;
  if (mode !== 'allowlist' && mode !== 'denylist') return { mode: 'none', models: [], enforce };
  return { mode, models: textsIn(slice.models), enforce };
}

/** With any allowlist the result is an allowlist less every denied model, even if that leaves it empty. */
function combine(slices: ModelPolicy[], combineAllowed: Combine, combineDenied: Combine): EffectiveModelPolicy {
  const policies = slices.map((slice) => toEffective(slice));
  const listsOf = (wanted: ModelPolicy['mode']) =>
    policies.filter(({ mode, models }) => mode === wanted && models.length > 0).map(({ models }) => models);
  const [allowed, denied] = [listsOf('allowlist'), listsOf('denylist')];
  const enforce = policies.some((policy) => policy.enforce);

  if (allowed.length > 0)
    return { mode: 'allowlist', models: without(combineAllowed(allowed), union(denied)), enforce };
  if (denied.length > 0) return { mode: 'denylist', models: combineDenied(denied), enforce };
  return { mode: 'none', models: [], enforce };
}

function aggregateGroups(groups: ModelPolicy[]): ModelPolicy {
  const hasUnrestrictedGroup = groups.some((slice) => toEffective(slice).mode === 'none');
  return hasUnrestrictedGroup ? { mode: 'none' } : combine(groups, union, intersection);
}

export function mergeModelPoliciesOverride(...levels: Partition<ModelPolicy>): EffectiveModelPolicy {
  return toEffective(chooseSlice(levels, aggregateGroups));
}

/** The stacked merge: allowed is what every allowlist names and no level denies. */
export function mergeModelPolicies(slices: Slices<ModelPolicy>): EffectiveModelPolicy {
  return combine(presentRecords(slices), intersection, union);
}
