import { expect, test } from 'vitest';
import { chat, idsOf } from '@/core/conversations/conversation.fixtures';
import { answer, user } from '@/core/messages/messages.fixtures';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { getModelByIdOrName } from '@/library/models/modelCatalog';
import {
  ConversationNotFoundError,
  getConversationNotFoundId,
  isMissingDialogProxyPayload,
} from './ConversationNotFoundError';
import {
  mergeIndexConversationBranchFields,
  mergeReloadedConversationIntoList,
  mergeRevalidatedConversationSelection,
  resolveEffectiveLoadedModel,
} from './reloadMerges';
import {
  shouldCrossTabReloadSelectedConversation,
  shouldSkipSelectConversationReload,
  shouldSkipStorageLoadForActiveStreaming,
} from './selection';

test('a missing conversation is known by its error or by an empty answer', () => {
  const copied = { name: 'ConversationNotFoundError', conversationId: 'b' };
  expect([new ConversationNotFoundError('a'), copied, new Error('a')].map(getConversationNotFoundId)).toEqual([
    'a',
    'b',
    undefined,
  ]);
  expect([null, {}, [], '', { id: 'a' }].map(isMissingDialogProxyPayload)).toEqual([true, true, false, false, false]);
});

test.each([
  ['streaming', [user()], true],
  ['retrieving_file', [user()], false],
  ['streaming', [], false],
] as const)('a stored chat that is %s with %j skips its load: %s', (streamingStatus, messages, skips) => {
  expect(shouldSkipStorageLoadForActiveStreaming(chat('a', { streamingStatus, messages: [...messages] }))).toBe(skips);
});

test.each([
  [{}, true],
  [{ selectedConversationId: 'b' }, false],
  [{ isDraftNeedingLoad: true }, false],
  [{ conversationMessagesLoaded: false, selectedMessageCount: 0 }, false],
  [{ conversationMessagesLoaded: false, selectedMessageCount: 2 }, true],
])('selecting again with %j skips the reload: %s', (fields, skips) => {
  expect(shouldSkipSelectConversationReload({ conversationId: 'a', selectedConversationId: 'a', ...fields })).toBe(
    skips,
  );
});

test.each([
  [{ targetConversationId: 'a', source: 'retention-priority' }, true],
  [{}, false],
  [{ serverIsNewer: true }, true],
  [{ serverIsNewer: true, source: 'retention-priority' }, false],
])('a change elsewhere with %j reloads the selection: %s', (fields, reloads) => {
  expect(
    shouldCrossTabReloadSelectedConversation({ targetConversationId: 'b', selectedConversationId: 'a', ...fields }),
  ).toBe(reloads);
});

test('a background read adds messages but never takes any away', () => {
  const short = chat('a', { messages: [user()], totalMessages: 9, folderId: 'old', metadata: { source: 'user' } });
  const long = chat('a', { messages: [user(), answer()], totalMessages: 2 });
  expect(mergeRevalidatedConversationSelection(short, long, { metadata: { llm_state: 'complete' } })).toMatchObject({
    messages: long.messages,
    totalMessages: 9,
    folderId: null,
    metadata: { source: 'user', llm_state: 'complete' },
  });
  expect(mergeRevalidatedConversationSelection(long, short, {}).messages).toBe(long.messages);
});

test('a reloaded conversation keeps its place and is never dropped itself', () => {
  const list = [chat('a'), chat('temp'), chat('b')];
  expect(idsOf(mergeReloadedConversationIntoList(list, chat('b'), ['temp', 'b']))).toEqual(['a', 'b']);
  expect(idsOf(mergeReloadedConversationIntoList(list, chat('c'), ['temp']))).toEqual(['c', 'a', 'b']);
  expect(mergeIndexConversationBranchFields({ activeDialogIndex: 0 }, { activeDialogIndex: 2 })).toStrictEqual({
    activeDialogIndex: 0,
  });
});

test.each([
  ['gone', 'auto'],
  [{ id: 'gone' }, 'gone'],
  [{ name: 'GPT-4o' }, 'gpt-4o'],
  [{}, 'auto'],
])('the loaded model %j is %s', (loadedModel, id) => {
  expect(
    resolveEffectiveLoadedModel({ loadedModel, defaultModel: AutoModelVirtual, resolveById: getModelByIdOrName }),
  ).toHaveProperty('id', id);
});
