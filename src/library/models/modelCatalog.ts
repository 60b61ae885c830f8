import { AUTO_MODEL_ID, AutoModelVirtual } from '@/core/models/autoModel';
import { fallbackModelID, OpenAIModelID } from '@/core/models/modelIds';
import { ModelOperator } from '@/core/models/modelKinds';
import { resolveModelAlias } from '@/core/models/retiredModels';
import type { ModelEntry } from '@/core/models/types';
import builtInModels from './builtInModels.json';

const AUTO_WORDS = [AUTO_MODEL_ID, 'automatic model selection'];
const OSTREL_INSTANCES = ['ostrel', 'talvenor'];
const MULTI_AGENT_INSTANCES = [...OSTREL_INSTANCES, 'brimora'];

/** Some models share a name, so the order of this list decides which one a lookup by name finds. */
const catalogEntries: readonly ModelEntry[] = builtInModels;

/** The built-in catalog by id. It resolves stored values; the picker offers the server's list instead. */
export const OpenAIModels: Readonly<Record<string, ModelEntry>> = Object.fromEntries(
  catalogEntries.map((model) => [model.id, model]),
);

/** The entry with exactly this id; aliases aren't consulted. */
export function getBuiltInModel(id: string): ModelEntry | undefined {
  return Object.hasOwn(OpenAIModels, id) ? OpenAIModels[id] : undefined;
}

function getBuiltInModelByName(name: string): ModelEntry | undefined {
  return catalogEntries.find((model) => model.name === name);
}

/**
 * Aliases come before ids: a retired id resolves to its successor, even while its own entry still exists.
 * A caller that is debugging hands in `debug` to hear of values that name no model.
 */
export function getModelByIdOrName(
  value: string | null | undefined,
  { debug }: { debug?: (line: string) => void } = {},
): ModelEntry | undefined {
  if (!value) return undefined;
  const key = value.trim().toLowerCase();
  if (AUTO_WORDS.includes(key)) return AutoModelVirtual;
  const model = getBuiltInModel(resolveModelAlias(key) ?? value) ?? getBuiltInModelByName(value);
  if (!model) debug?.(`[getModelByIdOrName] Unknown model identifier: "${value}"`);
  return model;
}

export function getModelIdFromName(name: string): string {
  return getBuiltInModelByName(name)?.id ?? fallbackModelID;
}

function isOfferedOn(instance: string, model: ModelEntry): boolean {
  if (model.operator === ModelOperator.OSTREL) return OSTREL_INSTANCES.includes(instance);
  if (model.id === OpenAIModelID.GROK_4_20_MULTI_AGENT) return MULTI_AGENT_INSTANCES.includes(instance);
  return true;
}

export function getAvailableModels(instanceName?: string | null): ModelEntry[] {
  const instance = instanceName?.toLowerCase() ?? '';
  return Object.values(OpenAIModelID)
    .flatMap((id) => OpenAIModels[id] ?? [])
    .filter((model) => model.enabled && isOfferedOn(instance, model));
}

export function findModelInCatalog(
  catalog: readonly ModelEntry[],
  predicate: (model: ModelEntry) => boolean,
): ModelEntry | undefined {
  return catalog.find((model) => predicate(model));
}

/** No model has an address of its own: all are reached through the portal. */
export function getModelEndpoint(_model: ModelEntry): string | undefined {
  return undefined;
}
