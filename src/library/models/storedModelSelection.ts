import { AutoModelVirtual, isAutoModel } from '@/core/models/autoModel';
import { fallbackModelID } from '@/core/models/modelIds';
import type { ModelEntry } from '@/core/models/types';
import { getModelByIdOrName } from './modelCatalog';
import { normalizeUserDefaultModel } from './userDefaultModel';

type ModelList = readonly ModelEntry[] | null | undefined;

export type ModelResolutionOptions = {
  /** Names the caller in a warning. */
  context?: string;
  /** The caller's warning log. */
  warn?: (message: string, details: { requested: string; resolvedId: string }) => void;
};

const DEFAULT_CONTEXT = 'browser';

/** The list's own record of a stored choice; Auto when the list no longer offers it. */
export function resolveStoredModelSelection(
  requested: string | null | undefined,
  available?: ModelList,
  { context = DEFAULT_CONTEXT, warn }: ModelResolutionOptions = {},
): ModelEntry | undefined {
  const model = getModelByIdOrName(requested);
  if (!requested || !model) return undefined;
  if (isAutoModel(model.id) || !available?.length) return model;

  const listed = available.find(({ id }) => id === model.id);
  if (listed) return listed;
  warn?.(`[types/models][resolveStoredModelSelection][${context}] Stored model unavailable, falling back to Auto`, {
    requested,
    resolvedId: model.id,
  });
  return AutoModelVirtual;
}

/** The id of a model that can really run: never "auto". */
export function resolveRuntimeModelId(
  requested: string | null | undefined,
  available?: ModelList,
  defaultValue?: string | null,
  { context = DEFAULT_CONTEXT, warn }: ModelResolutionOptions = {},
): string {
  const concreteId = (value: string | null | undefined, label: string) => {
    const id = resolveStoredModelSelection(value, available, { context: label, warn })?.id;
    return isAutoModel(id) ? undefined : id;
  };
  return (
    concreteId(requested, context) ??
    concreteId(defaultValue, `${context}:runtime-default`) ??
    available?.[0]?.id ??
    fallbackModelID
  );
}

/** The account's own default wins over `defaultModelId`. Auto stands in for a model that isn't offered. */
export function resolveDefaultModel(
  settings?: { defaultModel?: string | null } | null,
  defaultModelId?: string | null,
  available?: ModelList,
  { warn }: Pick<ModelResolutionOptions, 'warn'> = {},
): ModelEntry {
  const resolve = (value: string, origin: string) =>
    resolveStoredModelSelection(value, available, { context: `resolveDefaultModel:${origin}`, warn }) ??
    AutoModelVirtual;

  if (settings?.defaultModel) return resolve(normalizeUserDefaultModel(settings.defaultModel), 'settings');
  if (defaultModelId) return resolve(normalizeUserDefaultModel(defaultModelId), 'defaultModelId');
  return resolve(fallbackModelID, 'fallback');
}
