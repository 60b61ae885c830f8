import { expect, test } from 'vitest';
import { buildConsentActionBody, hasAnyConsent, isPluginGranted, listExternalPlugins } from './consents';
import { buildLanguageRows, setLanguageSelected, setRegionSelected } from './orvanePatterns';
import { createPrimingEntry, normalizePrimingEntries, savePrimingEdit, setPrimingEntryEnabled } from './primingEntries';

test.each([
  [['FR'], 'US', true, ['GLOBAL', 'US']],
  [[], 'DE', false, ['GLOBAL', 'US']],
  [['JP', 'GLOBAL', 'US'], 'JP', true, ['GLOBAL', 'US', 'JP']],
  [['US'], 'GLOBAL', false, ['GLOBAL', 'US']],
])('regions %j with %s set to %s are %j', (stored, code, isSelected, expected) => {
  expect(setRegionSelected(stored, code, isSelected)).toEqual(expected);
});

test.each([
  ['de', 'fr', true, ['en', 'de', 'fr']],
  [['fr', 7], 'fr', false, ['fr']],
  [['fr', 'en'], 'en', true, ['fr', 'en']],
  [['fr', 'en'], 'fr', false, ['en']],
])('languages %j with %s set to %s are %j', (stored, code, isSelected, expected) => {
  expect(setLanguageSelected(stored, code, isSelected)).toEqual(expected);
});

test('a selected language without a pack gets a row under its code', () => {
  const rows = buildLanguageRows({ languages: { de: { name: 'Deutsch' }, it: null } }, ['constructor', 'de']);
  expect(rows.map(({ label }) => label)).toEqual(['Deutsch', 'IT', 'CONSTRUCTOR']);
});

test('malformed parts of stored priming entries are dropped, and switching on an entry that is on changes nothing', () => {
  const entries = normalizePrimingEntries([null, { id: '' }, { id: 'a', userInput: 5, extra: 1 }]);
  expect(entries).toEqual([createPrimingEntry('a')]);
  expect(setPrimingEntryEnabled(entries, 'a', true)).toEqual(entries);
});

test.each([
  { name: 'replaces the text that it was opened with', stored: 'Hi', saved: ['Here'] },
  { name: 'finds its own text, stored by a save whose answer got lost', stored: 'Here', saved: ['Here'] },
  { name: 'leaves a text from elsewhere, and becomes an entry of its own', stored: 'There', saved: ['There', 'Here'] },
  { name: 'brings back an entry that is gone', stored: undefined, saved: ['Here'] },
])('a priming edit $name, and stays switched off', ({ stored, saved }) => {
  const before = { userInput: 'Hi', assistantResponse: 'Yes' };
  const entries = stored ? [{ ...createPrimingEntry('a'), ...before, userInput: stored, enabled: false }] : [];
  const edit = { before, texts: { ...before, userInput: 'Here' }, enabled: false };
  expect(savePrimingEdit(entries, 'a', edit, 'b')).toEqual(
    saved.map((userInput, index) => ({ ...before, id: index === 0 ? 'a' : 'b', enabled: false, userInput })),
  );
});

test.each([
  [
    buildConsentActionBody('grant', 'grounding', 'x'),
    '{"action":"grant","feature":"grounding","rememberChoice":false}',
  ],
  [
    buildConsentActionBody('revoke', 'plugin', 'x'),
    '{"action":"revoke","feature":"plugin","pluginId":"x","rememberChoice":false}',
  ],
  [buildConsentActionBody('reset_all', 'plugin', 'x'), '{"action":"reset_all"}'],
])('a consent action is sent as %j', (body, text) => {
  expect(JSON.stringify(body)).toBe(text);
});

test('only the value true is a consent of a plugin, or makes a plugin external', () => {
  const consents = { external_plugins: { a: { granted: 'true' } } };
  expect([isPluginGranted(consents, 'a'), hasAnyConsent(consents), hasAnyConsent(undefined)]).toEqual([
    false,
    false,
    false,
  ]);
  const plugin = (id: unknown, sendsDataExternal: unknown) => ({ id, externalData: { sendsDataExternal } });
  expect(listExternalPlugins([plugin('a', true), plugin('b', 'true'), plugin(3, true), null])).toEqual([
    { id: 'a', name: 'a' },
  ]);
});
