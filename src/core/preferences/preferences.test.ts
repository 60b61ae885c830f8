import { expect, test } from 'vitest';
import { buildConsentActionBody, hasAnyConsent, isPluginGranted, listExternalPlugins } from './consents';
import { buildLanguageRows, setLanguageSelected, setRegionSelected } from './orvanePatterns';
import {
  createPrimingEntry,
  findUnseenTexts,
  normalizePrimingEntries,
  savePrimingTexts,
  setPrimingEntryEnabled,
} from './primingEntries';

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

test('priming entries are narrowed, set and not flipped, and restored by a save', () => {
  const entries = normalizePrimingEntries([null, { id: '' }, { id: 'a', userInput: 5, extra: 1 }]);
  expect(entries).toEqual([createPrimingEntry('a')]);
  expect(setPrimingEntryEnabled(entries, 'a', true)).toEqual(entries);
  const texts = { userInput: ' Hi ', assistantResponse: '' };
  expect(savePrimingTexts(entries, 'gone', { texts, before: texts })).toEqual([
    ...entries,
    { id: 'gone', enabled: true, ...texts },
  ]);
});

const BEFORE = { userInput: 'Hi', assistantResponse: 'Yes' };

test.each([
  { name: 'follows an untouched text', typed: 'Hi', stored: 'There', saved: 'There' },
  { name: 'finds its own text', typed: 'Here', stored: 'Here', saved: 'Here' },
  { name: 'asks about another text', typed: 'Here', stored: 'There', unseen: 'There', saved: 'Here' },
  { name: 'replaces the text told of', typed: 'Here', stored: 'There', found: 'There', saved: 'Here' },
  { name: 'asks about a newer one', typed: 'Here', stored: 'Or', found: 'There', unseen: 'Or', saved: 'Here' },
  { name: 'brings back the old text over the one told of', typed: 'Hi', stored: 'There', found: 'There', saved: 'Hi' },
  { name: 'brings it back over what a failed save has stored', typed: 'Hi', stored: 'Here', sent: 'Here', saved: 'Hi' },
])('a priming edit $name', ({ typed, stored, found, sent, unseen, saved }) => {
  const entries = [{ ...createPrimingEntry('a'), userInput: stored, assistantResponse: 'No' }];
  const edit = {
    texts: { ...BEFORE, userInput: typed },
    before: BEFORE,
    sent: sent ? { ...BEFORE, userInput: sent } : undefined,
    found: found ? { userInput: found } : undefined,
  };
  expect(findUnseenTexts(entries, 'a', edit)).toEqual(unseen ? { userInput: unseen } : {});
  expect(savePrimingTexts(entries, 'a', edit)).toMatchObject([{ userInput: saved, assistantResponse: 'No' }]);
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
