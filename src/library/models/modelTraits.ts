import { QWEN_36_THINKING_UI_MODEL_ID } from '@/core/models/modelFamilies';
import { ModelOperator } from '@/core/models/modelKinds';
import { getDefaultReasoningEffortForModel } from '@/core/models/reasoningEffort';
import type { ModelEntry } from '@/core/models/types';

type MaybeModel = ModelEntry | null | undefined;

export function isQwen36ThinkingUiModel(modelId: string | null | undefined): boolean {
  return modelId === QWEN_36_THINKING_UI_MODEL_ID;
}

/** An open-weight model served in-house. */
export function isInternalModel(model: Pick<ModelEntry, 'operator'>): boolean {
  return model.operator === ModelOperator.LOCAL;
}

export function modelSupportsReasoningEffort(model: MaybeModel): boolean {
  return Boolean(model?.supportsReasoningEffort);
}

export function modelIsUnrestricted(model: MaybeModel): boolean {
  return model?.unrestricted === true;
}

export function isReasoningEffortActiveForModel(modelId: string, value: string): boolean {
  return value !== getDefaultReasoningEffortForModel(modelId);
}
