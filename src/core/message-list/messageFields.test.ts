import { expect, test } from 'vitest';
import type { ChatMessage } from '@/core/messages/types';
import { resolveUserBubbleText } from './messageFields';

const edited: Partial<ChatMessage> = {
  userBranchMetadata: { totalBranches: 2 } as ChatMessage['userBranchMetadata'],
  responses: [
    { role: 'user', content: 'first' },
    { role: 'assistant', content: 'answer' },
    { role: 'user', content: 'second' },
  ],
};

test.each<[Partial<ChatMessage>, string]>([
  [{ ...edited, originalContent: 'original' }, 'original'],
  [{ ...edited, originalContent: '  ' }, 'first'],
  [{ ...edited, activeUserBranchIndex: 5 }, 'second'],
  [{ ...edited, activeUserBranchIndex: -1 }, 'own'],
  [{ responses: edited.responses }, 'own'],
  [{ content: '', partialText: 'partial' }, 'partial'],
])('bubble text, case %#', (fields, text) => {
  expect(resolveUserBubbleText({ role: 'user', content: 'own', ...fields })).toBe(text);
});
