import { AUTO_MODEL_ID, AutoModelVirtual, isAutoModel } from './autoModel';
import type { ModelEntry } from './types';
import { normalizeUserDefaultModel } from './userDefaultModel';
import type { SettingsDocument } from '@/core/settings/types';

/** The model that a new chat starts with: the account's own choice, else the portal's, else Auto. */
export function resolveAccountDefaultModelId(
  settings: SettingsDocument | null | undefined,
  publicDefaultModelId?: string | null,
): string {
  const own = settings?.defaultModel;
  if (typeof own === 'string' && own !== '') return normalizeUserDefaultModel(own);
  return publicDefaultModelId || AUTO_MODEL_ID;
}

/** Also finds a disabled model, so that an old chat still shows the model it used. */
export function resolveModelForDisplay(
  models: readonly ModelEntry[],
  modelId: string | null | undefined,
): ModelEntry | undefined {
  if (!modelId) return undefined;
  return isAutoModel(modelId) ? AutoModelVirtual : models.find(({ id }) => id === modelId);
}
