import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { queryKeys } from '@/api/queryKeys';
import { jsonAnswer, scriptPortal } from '@/testing/scriptedPortal';
import { fetchConversationIndex, fetchMultiDialogIndex } from './conversationIndex';
import {
  createConversationShell,
  fetchConversation,
  fetchRawDialog,
  patchConversation,
  putRawDialog,
} from './conversations';
import { syncConversationFolderCache } from './syncConversationFolderCache';

test.each([
  [{ extra: 1 }, { id: 'a&b', title: '', messages: [], folderId: null, encryption: true, saved: true, extra: 1 }],
  [
    { encryption: false, pseudonymization: 'yes' },
    { encryption: false, pseudonymization: false },
  ],
  [
    { messages: [null, { role: 'user', content: 'Hi' }, 'stray', {}], plugins: [7, 'p'] },
    {
      messages: [
        { role: 'user', content: 'Hi' },
        { role: 'assistant', content: '' },
      ],
      plugins: ['p'],
    },
  ],
  [{ model: 'bare text' }, { model: undefined }],
  [{ model: null, selectedModel: { id: ' odd ' } }, { model: { id: 'odd', name: 'odd' } }],
  [{ model: { id: 'm', tokenLimit: 9, operator: 'o' } }, { model: { id: 'm', tokenLimit: 9, operator: 'o' } }],
])('the stored conversation %j gets its defaults', async (stored, expected) => {
  const sent = scriptPortal(() => jsonAnswer(stored));
  expect(await fetchConversation('a&b')).toMatchObject(expected);
  expect(sent[0]?.path).toBe('/api/storage?type=dialog&id=a%26b');
});

test.each([
  [{}, 1, true],
  [{ temperature: 1 }, 1, undefined],
  [{ temperature: '2', selectedTemperature: 0 }, 0, undefined],
])('the temperature of %j is %d, marked as default: %s', async (stored, temperature, isDefault) => {
  const sent = scriptPortal(() => jsonAnswer(stored));
  const conversation = await fetchConversation('c');
  expect([conversation.temperature, conversation.temperatureIsDefault]).toEqual([temperature, isDefault]);
  await patchConversation('c', conversation);
  expect(sent[1]?.body).not.toHaveProperty('temperatureIsDefault');
});

test.each([
  [{ conversations: 0, dialogs: [{ id: 'd' }, { title: 'no id' }, null], items: [{ id: 'i' }] }, ['d']],
  [{ conversations: [], items: [{ id: 'i' }] }, []],
  [[{ id: 'bare' }], ['bare']],
  [{}, []],
])('the index %j lists %j', async (answer, ids) => {
  scriptPortal(() => jsonAnswer(answer));
  expect((await fetchConversationIndex()).map(({ id }) => id)).toEqual(ids);
});

test.each(['', '{"conversations":{}}'])('the index %j is a failure, not an empty list', async (body) => {
  scriptPortal(() => new Response(body));
  await expect(fetchConversationIndex()).rejects.toThrow('conversation list');
});

test('a failed multi-dialog index is an empty one, with a warning', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  scriptPortal(() => jsonAnswer({ error: 'Down' }, 500));
  expect(await fetchMultiDialogIndex()).toEqual([]);
  expect(warn).toHaveBeenCalledWith('[fetchMultiDialogIndex] failed to load multi-dialog index: Down');
  warn.mockRestore();
});

test('a branched dialog is written back with its id and without its owner', async () => {
  const sent = scriptPortal(() => jsonAnswer({ owner_id: 'ada', dialog: [] }));
  await putRawDialog('c', await fetchRawDialog('c'));
  expect(sent[1]?.body).toEqual({ id: 'c', dialog: [] });
});

test('a new conversation needs an id from the server', async () => {
  scriptPortal(() => jsonAnswer({ id: '' }));
  await expect(createConversationShell()).rejects.toThrow('Server did not return a conversation id');
});

test('a move changes what is cached and creates no entry', () => {
  const cache = new QueryClient();
  syncConversationFolderCache(cache, 'c', 'f');
  expect(cache.getQueryCache().getAll()).toEqual([]);

  cache.setQueryData(queryKeys.conversations, [{ id: 'c' }, { id: 'd' }]);
  cache.setQueryData(queryKeys.conversation('c'), { id: 'c' });
  syncConversationFolderCache(cache, 'c', 'f');
  expect(cache.getQueryData(queryKeys.conversations)).toEqual([{ id: 'c', folderId: 'f' }, { id: 'd' }]);
  expect(cache.getQueryData(queryKeys.conversation('c'))).toEqual({ id: 'c', folderId: 'f' });
});
