import { expect, test } from 'vitest';
import type { Conversation } from '@/core/conversations/types';
import { materializeNewChatConversation } from './materializeNewChatConversation';
import { runExclusive } from './runExclusive';

test('a second tap is refused, and a failure frees the flag', async () => {
  const flag = { current: false };
  const busy: boolean[] = [];
  const tap = (task: () => Promise<void>) => runExclusive(flag, task, (isBusy) => busy.push(isBusy));

  const first = tap(() => Promise.reject(new Error('No')));
  const second = tap(async () => undefined);
  await expect(first).rejects.toThrow('No');
  expect(await second).toBe(false);
  expect(busy).toEqual([true, false]);
  expect(await tap(async () => undefined)).toBe(true);
});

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
