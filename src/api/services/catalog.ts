import { apiRequest } from '@/api/client/apiRequest';
import { requireDocument } from '@/api/client/responseBody';
import { readModels } from '@/core/models/readModels';
import type { ModelEntry } from '@/core/models/types';
import type { PublicConfig } from '@/core/portal/publicConfig';

export async function fetchPublicConfig(): Promise<PublicConfig> {
  return requireDocument(await apiRequest('/api/config/public'), 'its configuration');
}

/** The models that this account may use. */
export async function fetchModels(): Promise<ModelEntry[]> {
  const models = await apiRequest('/api/models');
  if (!Array.isArray(models)) throw new Error('Server did not return the models');
  return readModels(models);
}
