import { finiteNumber, textsIn } from '@/core/values/narrow';
import { presentRecords, type Maybe } from '@/library/values/records';

export const ORG_ALLOWANCE_EXCEEDED_ERROR_TYPE = 'org_allowance_exceeded';

export type UsageBudget = {
  feature_scopes?: readonly string[];
  exceeded?: boolean;
  limit_type?: string;
  remaining_count?: number | null;
};

export type MediaBudgetSummary = { exceeded: boolean; lowRemaining: boolean; remaining: number | null };

const LOW_REMAINING_BELOW = 5;

const KIND_WORDS = new Map([
  ['video', 'video'],
  ['image', 'image'],
  ['audio', 'audio'],
  ['music', 'audio'],
]);

export function isOrgAllowanceExceededError(errorType: unknown): boolean {
  return errorType === ORG_ALLOWANCE_EXCEEDED_ERROR_TYPE;
}

export function getMediaAllowanceExceededMessage(kind?: string): string {
  const word = KIND_WORDS.get(kind ?? '') ?? 'media';
  return `Your organization has used its ${word} generation allowance for now. Please try again later or contact your administrator.`;
}

/** `remaining` is what the tightest count limit of the scope leaves. */
export function summarizeMediaBudget(budgets: Maybe<readonly UsageBudget[]>, scope: string): MediaBudgetSummary {
  const inScope = presentRecords(budgets).filter((budget) => textsIn(budget.feature_scopes).includes(scope));
  const exceeded = inScope.some((budget) => budget.exceeded === true);
  const counts = inScope
    .filter((budget) => budget.limit_type === 'count')
    .flatMap((budget) => finiteNumber(budget.remaining_count) ?? []);
  const remaining = counts.length > 0 ? Math.min(...counts) : null;
  return { exceeded, lowRemaining: !exceeded && remaining !== null && remaining < LOW_REMAINING_BELOW, remaining };
}
