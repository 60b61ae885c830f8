import { generateMentionId } from './generateMentionId';
import type { MentionItem } from './types';

export type MentionContent = Omit<MentionItem, 'id' | 'addedAt'>;

export function createMention(content: MentionContent): MentionItem {
  return { id: generateMentionId(), ...content, addedAt: new Date().toISOString() };
}
