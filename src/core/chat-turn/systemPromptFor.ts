import type { ModelEntry } from '@/core/models/types';

export function systemPromptFor(model: ModelEntry): string {
  return model.prompt || 'You are a helpful AI assistant.';
}
