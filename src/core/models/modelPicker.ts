import { AutoModelVirtual, isAutoModel } from './autoModel';
import { groupModelsForComposerMenu, type ModelMenuLabel } from './modelMenu';
import type { ModelEntry } from './types';

const SECTION_KEYS = {
  Standard: 'standard',
  Reasoning: 'reasoning',
  Coding: 'coding',
  Research: 'research',
  PII: 'pii',
  Beta: 'beta',
} as const satisfies Record<ModelMenuLabel, string>;

export type ModelPickerSectionKey = 'auto' | (typeof SECTION_KEYS)[ModelMenuLabel];
export type ModelPickerRowMeta = { model: ModelEntry; recommended: boolean; isDefault: boolean };
export type ModelPickerSection = { key: ModelPickerSectionKey; showBetaBadge: boolean; rows: ModelPickerRowMeta[] };

function toRowMeta(model: ModelEntry, defaultModelId?: string | null): ModelPickerRowMeta {
  return { model, recommended: Boolean(model.starred), isDefault: model.id === defaultModelId };
}

/** Auto first, then one section for each model type that has an enabled model. */
export function buildModelPickerSections(
  models: readonly ModelEntry[],
  { defaultModelId }: { defaultModelId?: string | null } = {},
): ModelPickerSection[] {
  // The server may leave `enabled` out, which means enabled.
  const offered = models.filter(({ id, enabled }) => enabled !== false && !isAutoModel(id));
  const groups = groupModelsForComposerMenu(offered, { systemDefaultModelId: defaultModelId });
  return [
    { key: 'auto', showBetaBadge: true, rows: [toRowMeta(AutoModelVirtual, defaultModelId)] },
    ...groups.map((group) => ({
      key: SECTION_KEYS[group.label],
      showBetaBadge: false,
      rows: group.models.map((model) => toRowMeta(model, defaultModelId)),
    })),
  ];
}

export function sectionTitleKey(key: ModelPickerSectionKey) {
  return `common.chat.modelPicker.sections.${key}` as const;
}

/** A window is named after the highest step that it reaches, so 1,000,000 tokens are "400k". */
const TOKEN_LIMIT_STEPS = [
  [2_097_152, '2M'],
  [1_048_576, '1M'],
  [400_000, '400k'],
  [262_144, '256k'],
  [200_000, '200k'],
  [131_072, '128k'],
  [65_536, '64k'],
  [32_768, '32k'],
] as const;

export const NO_VALUE_LABEL = '—';

export function formatModelTokenLimit(tokens?: number | null): string {
  if (!tokens || tokens <= 0) return NO_VALUE_LABEL;
  return TOKEN_LIMIT_STEPS.find(([step]) => tokens >= step)?.[1] ?? `${Math.round(tokens / 1024)}k`;
}
