import type { UnknownRecord } from '@/core/values/narrow';

export type MediaPrivacyMode = 'quality-optimized' | 'privacy-first';

export type StudioPromptInput = { prompt: string; enhancedPrompt?: string; privacyMode: MediaPrivacyMode };

export function readPrompts({ prompt, enhancedPrompt }: StudioPromptInput) {
  return {
    typed: prompt.trim(),
    enhanced: enhancedPrompt?.trim() || undefined,
    effective: (enhancedPrompt || prompt).trim(),
  };
}

export function withoutUndefined(fields: UnknownRecord): UnknownRecord {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));
}
