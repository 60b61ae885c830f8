import { isQwen36Model, isQwen3ThinkingModel } from '@/core/models/modelFamilies';
import { VERBOSITY_OPTIONS, findOption, type Verbosity } from '@/core/models/optionTables';
import { getDefaultReasoningEffortForModel } from '@/core/models/reasoningEffort';

const REASONING_SUFFIX = /\n\nReasoning: (auto|low|medium|high|xhigh|max|minimal|none)$/;
const VERBOSITY_SUFFIX = /\n\nVerbosity: (low|medium|high)$/;
const THINK_SUFFIX = ' /think';

function withSuffix(prompt: string, existingSuffix: RegExp, suffix: string): string {
  const match = existingSuffix.exec(prompt);
  return `${match ? prompt.slice(0, match.index) : prompt.trim()}\n\n${suffix}`;
}

function withoutThinkSuffix(prompt: string): string {
  return (prompt.endsWith(THINK_SUFFIX) ? prompt.slice(0, -THINK_SUFFIX.length) : prompt).trim();
}

export function updatePromptWithReasoningEffort(prompt: string, effort: string, modelId?: string | null): string {
  // Their thinking budget is a request field, never part of the prompt.
  if (isQwen36Model(modelId)) return withoutThinkSuffix(prompt);
  if (isQwen3ThinkingModel(modelId)) return withoutThinkSuffix(prompt) + (effort === 'deep' ? THINK_SUFFIX : '');
  if (effort === 'auto') return prompt.replace(REASONING_SUFFIX, '').trim();
  return withSuffix(prompt, REASONING_SUFFIX, `Reasoning: ${effort}`);
}

export function extractReasoningEffortFromPrompt(prompt: string, modelId?: string | null): string {
  if (modelId && isQwen36Model(modelId)) return getDefaultReasoningEffortForModel(modelId);
  if (isQwen3ThinkingModel(modelId)) return prompt.endsWith(THINK_SUFFIX) ? 'deep' : 'standard';
  return REASONING_SUFFIX.exec(prompt)?.[1] ?? 'auto';
}

export function updatePromptWithVerbosity(prompt: string, verbosity: Verbosity): string {
  return withSuffix(prompt, VERBOSITY_SUFFIX, `Verbosity: ${verbosity}`);
}

export function extractVerbosityFromPrompt(prompt: string): Verbosity {
  return findOption(VERBOSITY_OPTIONS, VERBOSITY_SUFFIX.exec(prompt)?.[1])?.value ?? 'medium';
}
