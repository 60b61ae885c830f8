import { expect, test } from 'vitest';
import { normalizeUserDefaultModel, userDefaultModelNeedsLegacyMigration } from './userDefaultModel';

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
