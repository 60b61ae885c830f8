import type { ChatAiSettings } from '@/core/settings/types';
import { NO_VALUE_LABEL } from './modelPicker';
import type { AiField } from './modelSupport';
import {
  getDefaultExtendedCacheRetention,
  getDefaultFastMode,
  getDefaultMaxOutputMode,
  getDefaultVerbosityForModel,
  getFastModeLabel,
  getMaxOutputModeLabel,
  getVerbosityLabel,
} from './optionTables';
import { getDefaultReasoningEffortForModel, getReasoningEffortLabel } from './reasoningEffort';
import { formatTemperatureValue, getModelDefaultTemperature } from './temperature';
import type { ModelEntry } from './types';

type MaybeModel = ModelEntry | null | undefined;

export type EffectiveAiSettings = Required<ChatAiSettings>;

/** What the chat runs with: each option's override, else the model's default. */
export function getEffectiveAiSettings(model: MaybeModel, ai: ChatAiSettings = {}): EffectiveAiSettings {
  return {
    temperature: ai.temperature ?? getModelDefaultTemperature(model),
    reasoningEffort: ai.reasoningEffort ?? getDefaultReasoningEffortForModel(model?.id ?? ''),
    verbosity: ai.verbosity ?? getDefaultVerbosityForModel(model),
    maxOutputMode: ai.maxOutputMode ?? getDefaultMaxOutputMode(),
    fastMode: ai.fastMode ?? getDefaultFastMode(),
    extendedCacheRetention: ai.extendedCacheRetention ?? getDefaultExtendedCacheRetention(),
  };
}

export function getDefaultAiFieldValue<Field extends AiField>(
  field: Field,
  model: MaybeModel,
): EffectiveAiSettings[Field] {
  return getEffectiveAiSettings(model)[field];
}

export function getConversationSettingDisplayValue(field: AiField, model: MaybeModel, ai?: ChatAiSettings): string {
  if (!model) return NO_VALUE_LABEL;
  const effective = getEffectiveAiSettings(model, ai);
  switch (field) {
    case 'temperature':
      return formatTemperatureValue(effective.temperature);
    case 'reasoningEffort':
      return getReasoningEffortLabel(model.id, effective.reasoningEffort);
    case 'verbosity':
      return getVerbosityLabel(effective.verbosity);
    case 'maxOutputMode':
      return getMaxOutputModeLabel(effective.maxOutputMode);
    default:
      return getFastModeLabel(effective[field]);
  }
}
