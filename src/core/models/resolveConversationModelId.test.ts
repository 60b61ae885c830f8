import { expect, test } from 'vitest';
import { AutoModelVirtual } from './autoModel';
import { resolveConversationModelId, shouldBlockNonUserFallbackFromAutoModel } from './resolveConversationModelId';

const catalog = ['first', 'a', 'b', 'off'].map((id) => ({ ...AutoModelVirtual, id, enabled: id !== 'off' }));
const asked = (...ids: string[]) => ids.map((modelId) => ({ role: 'user' as const, metadata: { modelId } }));

test.each([
  ['the latest choice of a user message', { messages: asked('b', ' a ', ' '), model: { id: 'b' } }, 'a'],
  ['no earlier choice behind a disabled one', { messages: asked('a', 'off'), model: { id: 'b' } }, 'b'],
  ['a whole model record, even unlisted', { messages: asked('gone'), model: { id: 'old', name: 'Old' } }, 'old'],
  ['the first listed for a bare unlisted id', { model: { id: 'old' } }, 'first'],
  ['nothing for an untouched new chat', { title: ' NEW conversation' }, undefined],
  ['the first listed under a translated placeholder', { title: 'Neue Konversation' }, 'first'],
])('a conversation takes %s', (_, conversation, id) => {
  expect(resolveConversationModelId({ conversation, catalog })).toBe(id);
});

test('without a conversation the default comes first and Auto last', () => {
  expect(resolveConversationModelId({ catalog, defaultModelId: 'b' })).toBe('b');
  expect(resolveConversationModelId({ catalog: [] })).toBe('auto');
});

test.each([
  ['gpt-5.4', 'auto', false, true],
  ['gpt-5.4', 'auto', true, false],
  ['gpt-5.5', 'auto', false, false],
  ['gpt-5.4', 'gpt-5.5', false, false],
])('%s over %s, chosen by the user: %s, is blocked: %s', (candidate, current, byUser, blocked) => {
  expect(shouldBlockNonUserFallbackFromAutoModel(candidate, current, byUser)).toBe(blocked);
});
