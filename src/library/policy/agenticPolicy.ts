import { finiteNumber } from '@/core/values/narrow';
import { withoutUnset } from '@/library/values/records';
import { chooseSlice, type Partition } from './combineValues';
import type { AgenticPolicy } from './policyTypes';

export const DEFAULT_AGENTIC_MAX_CONCURRENT_RUNS = 3;

export type EffectiveAgenticPolicy = {
  maxConcurrentRuns: number;
  maxRunBudget?: number;
  /** Present only when a level set the concurrency. */
  configuredMaxConcurrentRuns?: number;
};

const numbersIn = (values: unknown[]) => values.flatMap((value) => finiteNumber(value) ?? []);

/** A group without a budget has no limit, which is the highest of all. */
function aggregateGroups(groups: AgenticPolicy[]): AgenticPolicy {
  const concurrencies = numbersIn(groups.map((slice) => slice.maxConcurrentRuns));
  const budgets = numbersIn(groups.map((slice) => slice.maxRunBudget));
  return {
    maxConcurrentRuns: concurrencies.length > 0 ? Math.max(...concurrencies) : undefined,
    maxRunBudget: budgets.length === groups.length ? Math.max(...budgets) : undefined,
  };
}

export function mergeAgenticPoliciesOverride(...levels: Partition<AgenticPolicy>): EffectiveAgenticPolicy {
  const slice = chooseSlice(levels, aggregateGroups);
  const configured = finiteNumber(slice?.maxConcurrentRuns);
  return withoutUnset({
    maxConcurrentRuns: configured ?? DEFAULT_AGENTIC_MAX_CONCURRENT_RUNS,
    maxRunBudget: finiteNumber(slice?.maxRunBudget),
    configuredMaxConcurrentRuns: configured,
  });
}
