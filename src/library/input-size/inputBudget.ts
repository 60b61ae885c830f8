import { estimateTokensFromChars } from '@/core/input-size/tokenEstimates';
import { isAutoModel } from '@/core/models/autoModel';
import type { ModelEntry } from '@/core/models/types';
import { AUTO_MODEL_CONTEXT_BUDGET } from '@/library/models/modelLimits';

type BudgetModel =
  | Pick<ModelEntry, 'id' | 'name' | 'tokenLimit' | 'inputTokenLimit' | 'outputTokenLimit'>
  | null
  | undefined;

export type InputBudgetAssessment = {
  fit: 'ok' | 'warn' | 'overflow';
  estimatedTokens: number;
  inputBudget: number;
  overflowTokens: number;
};

export type ComposerInputWarning = { level: 'critical' | 'warning'; message: string };

const DEFAULT_BUDGET_TOKENS = 128_000;
const MAX_ASSUMED_OUTPUT_TOKENS = 128_000;
const WARNING_SHARE = 0.85;

function positive(value: number | undefined): number | undefined {
  return typeof value === 'number' && value > 0 ? value : undefined;
}

/** The model's input limit, else its context window less the room that the answer needs. */
export function getModelInputBudget(model?: BudgetModel): number {
  if (!model) return DEFAULT_BUDGET_TOKENS;
  if (isAutoModel(model.id)) return AUTO_MODEL_CONTEXT_BUDGET - MAX_ASSUMED_OUTPUT_TOKENS;

  const total = positive(model.tokenLimit) ?? DEFAULT_BUDGET_TOKENS;
  const output = positive(model.outputTokenLimit) ?? Math.min(MAX_ASSUMED_OUTPUT_TOKENS, Math.floor(total / 2));
  return positive(model.inputTokenLimit) ?? Math.max(1, total - output);
}

export function assessInputBudget(model: BudgetModel, estimate: number): InputBudgetAssessment {
  const inputBudget = getModelInputBudget(model);
  const estimatedTokens = Math.floor(positive(estimate) ?? 0);
  if (estimatedTokens > inputBudget) {
    return { fit: 'overflow', estimatedTokens, inputBudget, overflowTokens: estimatedTokens - inputBudget };
  }
  const fit = estimatedTokens >= Math.floor(inputBudget * WARNING_SHARE) ? 'warn' : 'ok';
  return { fit, estimatedTokens, inputBudget, overflowTokens: 0 };
}

export function modelCanFitEstimatedInput(model: BudgetModel, estimatedTokens: number): boolean {
  return assessInputBudget(model, estimatedTokens).fit !== 'overflow';
}

export function assessComposerInputWarning(
  model: BudgetModel,
  text: string | null | undefined,
  extraChars = 0,
): ComposerInputWarning | undefined {
  const chars = (text?.length ?? 0) + (positive(extraChars) ?? 0);
  const { fit, estimatedTokens, inputBudget } = assessInputBudget(model, estimateTokensFromChars(chars));
  const name = model?.name ?? 'this model';

  if (fit === 'ok') return undefined;
  if (fit === 'warn') {
    return {
      level: 'warning',
      message: `This message uses most of ${name}'s input budget — the server may trim history or shorten pasted content before dispatch.`,
    };
  }
  return {
    level: 'critical',
    message: `Estimated input (~${estimatedTokens.toLocaleString()} tokens) exceeds ${name}'s budget (~${inputBudget.toLocaleString()} tokens). Shorten the message or choose another model.`,
  };
}
