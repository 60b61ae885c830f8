import { ModelOperator, ModelType } from './modelKinds';
import type { ModelEntry } from './types';

export const AUTO_MODEL_ID = 'auto';

/** Stands for "the server chooses". It isn't in the catalog, but is sent like any other model. */
export const AutoModelVirtual: ModelEntry = {
  id: AUTO_MODEL_ID,
  operator: ModelOperator.TALVENOR,
  index: -1,
  name: 'Auto',
  tokenLimit: 0,
  prompt: '',
  enabled: true,
  modelType: ModelType.Standard,
  defaultTemperature: 0.7,
};

export function isAutoModel(id: string | null | undefined): boolean {
  return id === AUTO_MODEL_ID;
}
