import { isAutoModel } from '@/core/models/autoModel';
import type { ModelEntry } from '@/core/models/types';

export const ctx_2m = 2_097_152;
export const ctx_1m = 1_048_576;
export const ctx_400k = 400_000;
export const ctx_256k = 262_144;
export const ctx_200k = 200_000;
export const ctx_128k = 131_072;
export const ctx_64k = 65_536;
export const ctx_32k = 32_768;

export const AUTO_MODEL_CONTEXT_BUDGET = 1_048_576;
export const AUTO_UPLOAD_CONTEXT_BUDGET = 131_072;

const MAX_CHARS_PER_TOKEN = 5;

/** In tokens. */
export function getEffectiveContextLimit(model?: Pick<ModelEntry, 'id' | 'tokenLimit'> | null): number {
  if (isAutoModel(model?.id)) return AUTO_MODEL_CONTEXT_BUDGET;
  return model?.tokenLimit || ctx_128k;
}

/** The longest input, in characters. */
export function getModelMaxLength(model: Pick<ModelEntry, 'tokenLimit'>): number {
  return model.tokenLimit * MAX_CHARS_PER_TOKEN;
}

export function getFixedModelDefaultTemperature(model: { defaultTemperature?: number }): number {
  return typeof model.defaultTemperature === 'number' ? model.defaultTemperature : 1;
}
