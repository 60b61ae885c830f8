import { ModelType } from './modelKinds';
import type { ModelEntry } from './types';

export type ModelMenuOptions = { systemDefaultModelId?: string | null };
export type ModelMenuLabel = (typeof MENU_GROUPS)[number]['label'];
export type ModelMenuGroup = { label: ModelMenuLabel; models: ModelEntry[] };

const MENU_GROUPS = [
  { label: 'Standard', modelType: ModelType.Standard },
  { label: 'Reasoning', modelType: ModelType.Reasoning },
  { label: 'Coding', modelType: ModelType.Coding },
  { label: 'Research', modelType: ModelType.Research },
  { label: 'PII', modelType: ModelType.PII },
  { label: 'Beta', modelType: ModelType.BETA },
] as const;

/** Starred models first, then the system's default model, then catalog order. */
export function sortModelsByPriority(
  models: readonly ModelEntry[],
  { systemDefaultModelId }: ModelMenuOptions = {},
): ModelEntry[] {
  const starredRank = (model: ModelEntry) => (model.starred ? 0 : 1);
  const defaultRank = (model: ModelEntry) => (model.id === systemDefaultModelId ? 0 : 1);
  return [...models].sort(
    (a, b) => starredRank(a) - starredRank(b) || defaultRank(a) - defaultRank(b) || a.index - b.index,
  );
}

export function groupModelsForComposerMenu(
  models: readonly ModelEntry[],
  options?: ModelMenuOptions,
): ModelMenuGroup[] {
  const sorted = sortModelsByPriority(models, options);
  return MENU_GROUPS.map(({ label, modelType }) => ({
    label,
    models: sorted.filter((model) => model.modelType === modelType),
  })).filter((group) => group.models.length > 0);
}
