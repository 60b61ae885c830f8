type ModelId = string | null | undefined;

export const QWEN_36_PLAIN_MODEL_ID = 'qwen3.6-35b-a3b';
export const QWEN_36_THINKING_UI_MODEL_ID = 'qwen3.6-35b-a3b-thinking';
const QWEN_36_MODEL_IDS = [QWEN_36_PLAIN_MODEL_ID, QWEN_36_THINKING_UI_MODEL_ID, 'qwen3.6-27b-aeon'];

/** These offer the effort "xhigh" and accept no temperature. */
export const RECENT_CLAUDE_MODEL_IDS = ['claude-opus-4-7', 'claude-opus-4-8', 'claude-fable-5', 'claude-sonnet-5'];
export const EARLIER_CLAUDE_MODEL_IDS = ['claude-opus-4-6', 'claude-sonnet-4-6'];

/** The catalog writes the version with a dash or with a dot. */
export function isProModel(modelId: string): boolean {
  return /^gpt-5[-.][45]-pro(-reasoning)?$/.test(modelId);
}

export function isQwen36Model(modelId: ModelId): boolean {
  return QWEN_36_MODEL_IDS.includes(modelId ?? '');
}

export function usesQwenThinkingBudgetOptions(modelId: ModelId): boolean {
  return isQwen36Model(modelId);
}

export function isQwen3ThinkingModel(modelId: ModelId): boolean {
  return modelId === 'qwen3-30b-a3b-thinking';
}
