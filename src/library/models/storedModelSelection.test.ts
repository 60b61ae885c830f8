import { expect, test, vi } from 'vitest';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { resolveDefaultModel, resolveRuntimeModelId, resolveStoredModelSelection } from './storedModelSelection';

const list = ['gpt-4o', 'gpt-5.5'].map((id) => ({ ...AutoModelVirtual, id }));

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
