import { expect, test } from 'vitest';
import type { Conversation } from '@/core/conversations/types';
import { materializeNewChatConversation } from './materializeNewChatConversation';

test.each([
  ['is still a draft', { metadata: { is_draft: true } }, 'parked'],
  ['has messages', { metadata: { is_draft: true }, messages: [{}] }, 'shell'],
  ['is a draft no more', { metadata: {} }, 'shell'],
  ["can't be read", undefined, 'shell'],
])('the first send of a new chat whose parked draft %s', async (_case, parked, expectedId) => {
  let remembered: string | null = 'parked';
  const cleared: string[] = [];
  const id = await materializeNewChatConversation({
    loadParkedNewChatDraftId: async () => remembered,
    saveParkedNewChatDraftId: (next) => (remembered = next),
    fetchConversation: () => (parked ? Promise.resolve(parked as Conversation) : Promise.reject(new Error('Gone'))),
    createConversationShell: async () => ({ id: 'shell' }),
    clearParkedDraftState: (draftId) => cleared.push(draftId),
  });
  expect({ id, remembered, cleared }).toEqual({
    id: expectedId,
    remembered: null,
    cleared: expectedId === 'parked' ? ['parked'] : [],
  });
});
