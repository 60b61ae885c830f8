// The picker's aliases of things in `core/models`. New code should use the originals.
import { ModelType } from '@/core/models/modelKinds';
import type { ModelPickerSectionKey } from '@/core/models/modelPicker';

export { AutoModelVirtual as MOBILE_AUTO_MODEL, isAutoModel as isAutoModelId } from '@/core/models/autoModel';

export const MODEL_TYPE_STANDARD = ModelType.Standard;
export const MODEL_TYPE_REASONING = ModelType.Reasoning;
export const MODEL_TYPE_CODING = ModelType.Coding;
export const MODEL_TYPE_RESEARCH = ModelType.Research;
export const MODEL_TYPE_BETA = ModelType.BETA;
export const MODEL_TYPE_PII = ModelType.PII;

export function getSectionAccentKey(key: ModelPickerSectionKey): ModelPickerSectionKey {
  return key;
}
