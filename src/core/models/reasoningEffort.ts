import {
  EARLIER_CLAUDE_MODEL_IDS,
  QWEN_36_PLAIN_MODEL_ID,
  RECENT_CLAUDE_MODEL_IDS,
  isProModel,
  isQwen36Model,
  isQwen3ThinkingModel,
  usesQwenThinkingBudgetOptions,
} from './modelFamilies';
import { findOption, type ModelOption } from './optionTables';

const NONE = { value: 'none', label: 'None', description: 'No reasoning (fastest)' };
const AUTO = { value: 'auto', label: 'Auto', description: 'Default model behavior' };
const LOW = { value: 'low', label: 'Low', description: 'Quick responses' };
const MEDIUM = { value: 'medium', label: 'Medium', description: 'Balanced thinking' };
const MEDIUM_AS_DEFAULT = { ...MEDIUM, description: 'Balanced thinking (default)' };
const HIGH = { value: 'high', label: 'High', description: 'Deep reasoning' };
const EXTRA_HIGH = { value: 'xhigh', label: 'Extra High', description: 'Maximum reasoning depth' };
const MAX = { value: 'max', label: 'Max', description: 'Highest capability tier' };

const RECENT_CLAUDE_OPTIONS = [
  { ...LOW, description: 'Fast, token-efficient responses' },
  { ...MEDIUM, description: 'Balanced speed and depth' },
  { ...HIGH, description: 'Deep reasoning (default)' },
  { ...EXTRA_HIGH, description: 'Recommended for coding and long-running agentic work' },
  { ...MAX, description: 'Maximum capability, no constraints' },
];
const EARLIER_CLAUDE_OPTIONS = RECENT_CLAUDE_OPTIONS.filter((option) => option.value !== EXTRA_HIGH.value);
const PRO_OPTIONS = [MEDIUM_AS_DEFAULT, HIGH, EXTRA_HIGH];
const CODEX_OPTIONS = [LOW, MEDIUM, HIGH, EXTRA_HIGH];
const GPT_5_6_OPTIONS = [NONE, LOW, MEDIUM_AS_DEFAULT, HIGH, EXTRA_HIGH, MAX];
const GROK_OPTIONS = [NONE, AUTO, LOW, MEDIUM, HIGH];
const GPT_5_2_OPTIONS = [NONE, AUTO, LOW, MEDIUM, HIGH, EXTRA_HIGH];
const QWEN_BUDGET_OPTIONS = [
  { ...NONE, label: 'Off', description: 'Disable thinking (fastest)' },
  { ...LOW, description: 'Light reasoning budget' },
  { ...MEDIUM, description: 'Balanced reasoning budget (default)' },
  { ...HIGH, description: 'Deep reasoning budget' },
];
const QWEN3_THINKING_OPTIONS = [
  { value: 'deep', label: 'Deep', description: 'Enhanced reasoning' },
  { value: 'standard', label: 'Standard', description: 'Normal response mode' },
];
const GENERAL_OPTIONS = [AUTO, LOW, MEDIUM, HIGH];

export function getReasoningEffortOptions(modelId: string): readonly ModelOption[] {
  if (RECENT_CLAUDE_MODEL_IDS.includes(modelId)) return RECENT_CLAUDE_OPTIONS;
  if (EARLIER_CLAUDE_MODEL_IDS.includes(modelId)) return EARLIER_CLAUDE_OPTIONS;
  if (isProModel(modelId)) return PRO_OPTIONS;
  // This check comes before the version prefixes, because "gpt-5.2-codex" counts as a Codex model.
  if (modelId.includes('codex')) return CODEX_OPTIONS;
  if (modelId.startsWith('gpt-5.6')) return GPT_5_6_OPTIONS;
  if (modelId === 'grok-4.3' || modelId === 'grok-4.5') return GROK_OPTIONS;
  if (modelId.startsWith('gpt-5.2')) return GPT_5_2_OPTIONS;
  if (usesQwenThinkingBudgetOptions(modelId)) return QWEN_BUDGET_OPTIONS;
  if (isQwen3ThinkingModel(modelId)) return QWEN3_THINKING_OPTIONS;
  return GENERAL_OPTIONS;
}

const DEFAULT_EFFORT_BY_MODEL_ID = new Map([
  [QWEN_36_PLAIN_MODEL_ID, 'none'],
  ['gpt-5', 'medium'],
  ['gpt-5-chat', 'low'],
  ['claude-opus-4-7', 'xhigh'],
  ['kimi-k3', 'max'],
]);

/** The default need not be among the model's options: the pro models default to "auto" and don't offer it. */
export function getDefaultReasoningEffortForModel(modelId: string): string {
  const ownDefault = DEFAULT_EFFORT_BY_MODEL_ID.get(modelId);
  if (ownDefault) return ownDefault;
  if (isQwen3ThinkingModel(modelId)) return 'deep';
  if (isQwen36Model(modelId) || modelId.startsWith('gpt-5.6')) return 'medium';
  if (RECENT_CLAUDE_MODEL_IDS.includes(modelId) || EARLIER_CLAUDE_MODEL_IDS.includes(modelId)) return 'high';
  return 'auto';
}

export function getReasoningEffortLabel(modelId: string, value?: string | null): string {
  if (!value) return AUTO.label;
  return findOption(getReasoningEffortOptions(modelId), value)?.label ?? value;
}
