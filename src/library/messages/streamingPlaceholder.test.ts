import { afterEach, expect, it, vi } from 'vitest';
import { answer, contents, placeholder, streaming, user } from '@/core/messages/messages.fixtures';
import {
  createClientStableKey,
  ensureTrailingAssistantPlaceholder,
  isWaitingPlaceholder,
  stripTrailingAssistantStreamingPlaceholders,
} from './streamingPlaceholder';
import { findTrailingStreamingAssistantIndex, insertMissingUiUserMessages } from './streamingTail';

afterEach(() => vi.unstubAllGlobals());

it('makes a key without a UUID source', () => {
  vi.stubGlobal('crypto', undefined);
  expect(createClientStableKey()).toMatch(/^client-\d+-[0-9a-z]{1,9}$/);
});

const pending = user('next', { pending: true });
it.each([
  [[], []],
  [[pending], ['next']],
  [[user('q')], ['q', '…']],
  [
    [user('q'), placeholder()],
    ['q', '…'],
  ],
  [
    [user('q'), answer('')],
    ['q', '…'],
  ],
  [
    [user('q'), answer('a')],
    ['q', 'a'],
  ],
  [
    [user('q'), pending],
    ['q', '…', 'next'],
  ],
  [
    [answer('a'), pending],
    ['a', '…', 'next'],
  ],
])('gives a running turn one placeholder, case %#', (messages, shown) => {
  const ensured = ensureTrailingAssistantPlaceholder(messages, { streamingActive: true });
  expect(ensured.map((message) => (isWaitingPlaceholder(message) ? '…' : message.content))).toEqual(shown);
  expect(ensureTrailingAssistantPlaceholder(messages, { streamingActive: false })).toBe(messages);
});

it('strips one trailing placeholder, not two', () => {
  expect(stripTrailingAssistantStreamingPlaceholders([placeholder('1'), placeholder('2')])).toEqual([placeholder('1')]);
});

it.each([
  ['a growing answer', [user('q'), streaming('a')], 1],
  ['a stored answer that kept its flag', [user('q'), { ...streaming('a'), completion_tokens: 3 }], -1],
  ['a placeholder before a finished answer', [user('q'), placeholder(), answer('a')], -1],
  ['an awaited answer before a later question', [user('q'), streaming(''), user('next')], 1],
  ['an answer with text before a later question', [user('q'), streaming('a'), user('next')], -1],
])('finds the streaming tail of %s', (_case, messages, index) => {
  expect(findTrailingStreamingAssistantIndex(messages)).toBe(index);
});

it('inserts missing questions before the streaming answer', () => {
  expect(contents(insertMissingUiUserMessages([streaming('a')], [user('1'), user('2')]))).toEqual(['1', '2', 'a']);
  expect(contents(insertMissingUiUserMessages([answer('a')], [user('1')]))).toEqual(['a', '1']);
});
