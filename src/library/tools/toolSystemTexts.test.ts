import { expect, it } from 'vitest';
import type { MentionItem } from '@/core/mentions/types';
import { resolveMentionToolOverrides } from '@/core/tools/channelOverrides';
import { buildToolOverrideSystemNote } from './toolSystemTexts';

const mention = (namespace: string, title: string) => ({ namespace, title, data: {} }) as MentionItem;

it('names each channel and title once in the system note', () => {
  const overrides = resolveMentionToolOverrides([
    mention('knowledgebase', 'A'),
    mention('media', 'A'),
    mention('media', 'B'),
  ]);
  expect(buildToolOverrideSystemNote(overrides)).toBe(
    'Tool access: normally limited; enabled for this turn (knowledgebase, fileRetrieval) because you @-mentioned: A, B.',
  );
});
