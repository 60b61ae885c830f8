import { ModelOperator } from './modelKinds';
import type { ModelEntry } from './types';

type MaybeModel = ModelEntry | null | undefined;

/** The per-model options of a conversation, in the order of their rows. Stored under the same names. */
export const AI_FIELDS = [
  'temperature',
  'reasoningEffort',
  'verbosity',
  'maxOutputMode',
  'fastMode',
  'extendedCacheRetention',
] as const;

export type AiField = (typeof AI_FIELDS)[number];

/** Up to this many output tokens there is no cap worth lifting. */
const SMALL_OUTPUT_WINDOW = 8192;

export function supportsTemperatureControl(model: MaybeModel): boolean {
  return Boolean(model);
}

export function supportsReasoningEffort(model: MaybeModel): boolean {
  return model?.supportsReasoningEffort === true;
}

export function supportsVerbosity(model: MaybeModel): boolean {
  return model?.supportsVerbosity === true;
}

export function supportsMaxOutputToggle(model: MaybeModel): boolean {
  return (model?.outputTokenLimit ?? 0) > SMALL_OUTPUT_WINDOW;
}

export function supportsFastModeToggle(model: MaybeModel): boolean {
  return model?.supportsFastMode === true;
}

export function supportsExtendedCacheRetentionToggle(model: MaybeModel): boolean {
  return model?.supportsCacheRetentionToggle === true || model?.operator === ModelOperator.ANTHROPIC;
}

const SUPPORTS: Record<AiField, (model: MaybeModel) => boolean> = {
  temperature: supportsTemperatureControl,
  reasoningEffort: supportsReasoningEffort,
  verbosity: supportsVerbosity,
  maxOutputMode: supportsMaxOutputToggle,
  fastMode: supportsFastModeToggle,
  extendedCacheRetention: supportsExtendedCacheRetentionToggle,
};

export function getVisibleConversationSettingRows(model: MaybeModel): AiField[] {
  return AI_FIELDS.filter((field) => SUPPORTS[field](model));
}
