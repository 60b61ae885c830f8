import { AUTO_MODEL_ID } from '@/core/models/autoModel';
import { LEGACY_PLATFORM_DEFAULT_MODEL_IDS, resolveModelAlias } from '@/core/models/retiredModels';
import { getBuiltInModel } from './modelCatalog';

/** Returns the account's default model as stored if it resolves to an enabled model, else "auto". */
export function normalizeUserDefaultModel(value: string | null | undefined): string {
  const stored = value?.trim() ?? '';
  const key = stored.toLowerCase();
  if (LEGACY_PLATFORM_DEFAULT_MODEL_IDS.has(key)) return AUTO_MODEL_ID;
  return getBuiltInModel(resolveModelAlias(key) ?? stored)?.enabled ? stored : AUTO_MODEL_ID;
}

export function userDefaultModelNeedsLegacyMigration(value: string | null | undefined): boolean {
  const stored = value?.trim();
  return Boolean(stored) && normalizeUserDefaultModel(stored) !== stored;
}
