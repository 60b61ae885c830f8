import { describe, expect, test } from 'vitest';
import type { SettingsDocument } from '@/core/settings/types';
import { AutoModelVirtual } from './autoModel';
import { chooseModel, wishesOfChat } from './chooseModel';

const LIST = ['first', 'a', 'b', 'off', 'qwen3.6-35b-a3b', 'gpt-5.4', 'claude-opus-4-6', 'claude-opus-4-8'].map(
  (id) => ({
    ...AutoModelVirtual,
    id,
    enabled: id !== 'off',
  }),
);
const own = (defaultModel?: string | null): SettingsDocument => ({ defaultModel });

describe('a message goes to', () => {
  test.each([
    // picked, asked, stored, the account's settings, the portal's default → the model
    ['the picked model', 'a', 'b', 'b', own('b'), 'b', 'a'],
    ["the last question's", '', 'a', 'b', own('b'), 'b', 'a'],
    ["the chat's", '', undefined, 'a', own('b'), 'b', 'a'],
    ["the account's default", '', undefined, undefined, own(' a '), 'b', 'a'],
    ["the portal's, if the account has none", '', undefined, undefined, own(null), 'b', 'b'],
    ["Auto, while the account's is unread", '', undefined, undefined, undefined, 'b', 'auto'],
    ['Auto, if nothing names a model', '', undefined, undefined, own(), undefined, 'auto'],
    ['Auto, also when another model is next', 'Auto', 'a', 'a', own('a'), 'a', 'auto'],
    ['the next wish instead of a disabled model', 'off', 'gone', 'a', own('b'), undefined, 'a'],
    ['Auto instead of a default that is disabled', '', undefined, undefined, own('off'), 'b', 'auto'],
    ["a retired model's successor", '', undefined, undefined, own('Qwen3.5-35B-A3B'), undefined, 'qwen3.6-35b-a3b'],
    ['a model that is listed beside its successor', '', 'claude-opus-4-6', undefined, own('b'), 'b', 'claude-opus-4-6'],
    ['Auto instead of an old platform default', '', 'gpt-5.2', 'a', own('b'), 'b', 'auto'],
  ])('%s', (_, picked, asked, stored, account, portalDefault, id) => {
    const chosen = chooseModel({ picked, asked, stored, account, portalDefault }, LIST);
    expect([chosen.id, chosen.entry?.id]).toEqual([id, id]);
  });

  test('an old platform default that the portal offers', () => {
    const offered = { ...AutoModelVirtual, id: 'gpt-5.2' };
    expect(chooseModel({ asked: 'gpt-5.2' }, [...LIST, offered]).entry).toBe(offered);
  });
});

test.each([
  [{ asked: 'qwen3.5-35b-a3b', stored: 'a' }, { id: 'qwen3.5-35b-a3b' }],
  [{ account: own('gpt-5.2') }, { id: 'gpt-5.2' }],
  [
    { asked: 'auto', stored: 'a' },
    { id: 'auto', entry: AutoModelVirtual },
  ],
  [{}, { id: 'auto', entry: AutoModelVirtual }],
])("while the portal's list isn't known, %j names %j", (wishes, chosen) =>
  expect(chooseModel(wishes, [])).toEqual(chosen),
);

const ask = (modelId?: string) => ({ role: 'user' as const, content: '', metadata: { modelId } });

test.each([
  ["the latest question's that names one", [ask('b'), ask(' a '), ask()], 'b', { asked: 'a', stored: 'b' }],
  ['Auto, which answered through GPT-5.4', [ask()], 'gpt-5.4', { stored: 'auto' }],
  ['GPT-5.4, if a question names it', [ask('gpt-5.4')], 'gpt-5.4', { asked: 'gpt-5.4', stored: 'gpt-5.4' }],
  ['GPT-5.4, if it was picked before the first question', [], 'gpt-5.4', { stored: 'gpt-5.4' }],
])('a chat names %s', (_, messages, stored, wishes) => expect(wishesOfChat(messages, stored)).toEqual(wishes));
