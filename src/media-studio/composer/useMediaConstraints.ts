import type { OptionValue, Selections } from '@/core/media/constraints/constraintTypes';
import { getConstraints } from '@/core/media/constraints/getConstraints';
import {
  autoCorrectSelections,
  getAvailableOptions,
  getDisabledReason,
  isOptionValid,
  validateSelections,
} from '@/core/media/constraints/optionRules';
import { firstIdText, type MediaRunType } from '@/core/media/mediaTypes';

/** The option rules, bound to a media type and the current selections. The lists are too short to be worth a memo. */
export function useMediaConstraints(type: MediaRunType, selections: Selections) {
  const model = firstIdText(selections.model, selections.provider);
  const constraints = getConstraints(type, model);
  const available = (option: string) => getAvailableOptions(type, model, option, selections);
  return {
    constraints,
    maxImages: constraints?.maxImages ?? 1,
    availableAspectRatios: available('aspectRatio'),
    availableQualities: available('quality'),
    availableDurations: available('duration'),
    availableModes: available('mode'),
    availableGenerationModes: available('generationMode'),
    isOptionDisabled: (option: string, value: OptionValue) => !isOptionValid(type, model, option, value, selections),
    getDisabledReason: (option: string, value: OptionValue) =>
      getDisabledReason(type, model, option, value, selections),
    validateCurrentSelections: () => validateSelections(type, model, selections),
    getCorrectedSelections: () => autoCorrectSelections(type, model, selections),
  };
}
