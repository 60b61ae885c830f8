import { expect, test, vi } from 'vitest';
import { AutoModelVirtual } from './autoModel';
import {
  resolveDefaultModel,
  resolveRuntimeModelId,
  resolveStoredModelSelection,
} from '@/library/models/storedModelSelection';
import { normalizeUserDefaultModel, userDefaultModelNeedsLegacyMigration } from './userDefaultModel';

const list = ['gpt-4o', 'gpt-5.5'].map((id) => ({ ...AutoModelVirtual, id }));

test.each([
  ['GPT-5.4', 'GPT-5.4', false],
  [' o3 ', 'o3', false],
  ['gpt-5.2', 'auto', true],
  ['GPT-5', 'auto', true],
  ['gpt-5.4-pro', 'auto', true],
  ['Auto', 'auto', true],
  ['auto', 'auto', false],
  ['unknown', 'auto', true],
  ['  ', 'auto', false],
  [undefined, 'auto', false],
])('the account default %j reads as %s', (stored, normalized, migrates) => {
  expect(normalizeUserDefaultModel(stored)).toBe(normalized);
  expect(userDefaultModelNeedsLegacyMigration(stored)).toBe(migrates);
});

test("a stored choice gives the list's own record, or Auto and one warning when the list lacks it", () => {
  const warn = vi.fn();
  expect(resolveStoredModelSelection('gpt-5-5', list, { warn })).toBe(list[1]);
  expect(resolveStoredModelSelection('gpt-5', list, { warn })).toBe(AutoModelVirtual);
  expect(warn.mock.calls).toEqual([
    [
      '[types/models][resolveStoredModelSelection][browser] Stored model unavailable, falling back to Auto',
      { requested: 'gpt-5', resolvedId: 'gpt-5.4' },
    ],
  ]);
});

test('a runtime id is never Auto', () => {
  expect(resolveRuntimeModelId('auto')).toBe('gpt-5.4');
  expect(resolveRuntimeModelId('auto', list)).toBe('gpt-4o');
  expect(resolveRuntimeModelId('gpt-5.4', list, 'gpt-5.5')).toBe('gpt-5.5');
});

test("the account's default beats the portal's, even when it is retired", () => {
  expect(resolveDefaultModel({ defaultModel: 'gpt-5' }, 'gpt-4o').id).toBe('auto');
  expect(resolveDefaultModel({}, 'gpt-4o').id).toBe('gpt-4o');
  expect(resolveDefaultModel().id).toBe('gpt-5.4');
  expect(resolveDefaultModel(null, null, list).id).toBe('auto');
});
