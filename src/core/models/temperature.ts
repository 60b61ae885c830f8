import { RECENT_CLAUDE_MODEL_IDS } from './modelFamilies';
import { ModelOperator } from './modelKinds';
import type { ModelEntry } from './types';

export const TEMPERATURE_MIN = 0.1;
export const TEMPERATURE_MAX = 1;
export const TEMPERATURE_STEP = 0.1;

const LOCKED_GPT_IDS = ['gpt-5-mini', 'gpt-5', 'gpt-5-chat-latest'];
const LOCKED_GPT_PREFIXES = ['gpt-5-4', 'gpt-5-5', 'gpt-5.4', 'gpt-5.5', 'gpt-5.2'];

export function getModelDefaultTemperature(model?: ModelEntry | null): number {
  return model?.defaultTemperature ?? 1;
}

export function clampTemperature(value: number): number {
  // Multiplied, not divided by the step: 0.35 / 0.1 falls just short of 3.5 and would round down.
  const rounded = Math.round(value * 10) / 10;
  return Math.min(TEMPERATURE_MAX, Math.max(TEMPERATURE_MIN, rounded));
}

export function formatTemperatureValue(value: number): string {
  return value.toFixed(1);
}

export function shouldLockModelTemperatureByRawId(modelId: string): boolean {
  const id = modelId.toLowerCase();
  if (id === 'gpt-5.2-codex') return false;
  return (
    RECENT_CLAUDE_MODEL_IDS.includes(id) ||
    LOCKED_GPT_IDS.includes(id) ||
    LOCKED_GPT_PREFIXES.some((prefix) => id.startsWith(prefix))
  );
}

export function shouldLockModelTemperature(modelId?: string | null, operator?: string | null): boolean {
  const id = (modelId ?? '').toLowerCase();
  if (!operator || operator === ModelOperator.OPENAI) return shouldLockModelTemperatureByRawId(id);
  return operator === ModelOperator.ANTHROPIC && RECENT_CLAUDE_MODEL_IDS.includes(id);
}

export function isTemperatureEditable(model?: ModelEntry | null): boolean {
  if (!model || model.fixedTemperature) return false;
  return !shouldLockModelTemperature(model.id, model.operator);
}
