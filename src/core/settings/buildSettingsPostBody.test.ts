import { expect, test } from 'vitest';
import { buildSettingsPostBody } from './buildSettingsPostBody';

const DEFAULTS_AFTER_MODEL = [
  'autoScroll',
  'codeboxLineWrap',
  'autoFold',
  'showChatbar',
  'showAgentbar',
  'selectedConversation',
  'dialogFolders',
  'agentFolders',
];

test('known keys come in list order, then the defaults, then the time', () => {
  const current = { timezone: 'UTC', theme: 'x', encryptionConfig: {}, owner: 'ada', defaultModel: 'm' };
  const body = buildSettingsPostBody(current, { defaultModel: null, timezone: undefined });

  expect(Object.keys(body)).toEqual([
    'owner',
    'defaultModel',
    'timezone',
    'darkMode',
    ...DEFAULTS_AFTER_MODEL,
    'last_modified_timestamp',
  ]);
  expect(body).toMatchObject({ defaultModel: null, timezone: 'UTC', darkMode: 'auto' });
});

test("a save gives an account no default model of its own: it stays on the portal's", () =>
  expect(buildSettingsPostBody({}, { darkMode: 'dark' })).not.toHaveProperty('defaultModel'));

test('a time that is handed in keeps its place among the keys, but becomes the time of the save', () => {
  const body = buildSettingsPostBody({ pinnedItems: [] }, { last_modified_timestamp: '2020-01-01T00:00:00.000Z' });
  expect(Object.keys(body).slice(0, 2)).toEqual(['last_modified_timestamp', 'pinnedItems']);
  expect(Date.now() - Date.parse(body.last_modified_timestamp ?? '')).toBeLessThan(5000);
});
