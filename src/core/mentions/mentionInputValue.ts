import type { MentionInputValue } from './types';

export function createMentionInputValueFromText(text: string): MentionInputValue {
  return { plainText: text, segments: text ? [{ type: 'text', text }] : [], mentions: [] };
}
