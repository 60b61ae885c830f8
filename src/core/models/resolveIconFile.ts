import { trimmedText } from '@/core/values/narrow';
import type { ModelEntry } from './types';

const HOUSE_ICON_FILE = 'talvenor.svg';

/** Every other operator gets our own logo, even where the vendor has one. */
const ICON_FILE_BY_OPERATOR = new Map([
  ['OpenAI', 'openai.svg'],
  ['xAI', 'grok.svg'],
  ['DeepSeek', 'deepseek.svg'],
  ['Google', 'gemini.svg'],
  ['OpenSource', 'qwen.svg'],
]);

export function resolveIconFile({ iconFile, operator }: Partial<Pick<ModelEntry, 'iconFile' | 'operator'>>): string {
  return trimmedText(iconFile) || ICON_FILE_BY_OPERATOR.get(trimmedText(operator) ?? '') || HOUSE_ICON_FILE;
}
