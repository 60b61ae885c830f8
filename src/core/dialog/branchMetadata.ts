import { finiteNumber, isRecord } from '@/core/values/narrow';
import type { BranchMetadata } from './types';

const EPOCH = new Date(0).toISOString();

export function normalizeBranchMetadata(metadata: unknown): BranchMetadata | undefined {
  if (!isRecord(metadata)) return undefined;
  const totalBranches = finiteNumber(metadata.totalBranches) ?? 0;
  const createdAt = typeof metadata.createdAt === 'string' ? metadata.createdAt : undefined;
  const { lastBranchedAt } = metadata;
  return typeof lastBranchedAt === 'string'
    ? { totalBranches, createdAt: createdAt ?? lastBranchedAt, lastBranchedAt }
    : { totalBranches, createdAt: createdAt ?? EPOCH };
}

/** The number of alternatives that a branch record claims, 0 when it claims none. */
export function storedBranchTotal(metadata: Partial<BranchMetadata> | null | undefined): number {
  return Math.max(finiteNumber(metadata?.totalBranches) ?? 0, 0);
}

/** Counts the alternatives that are present. Without any, uses the branch record's total, and else 1. */
export function countBranches(alternatives: readonly unknown[], metadata?: Partial<BranchMetadata>): number {
  return alternatives.length || storedBranchTotal(metadata) || 1;
}
