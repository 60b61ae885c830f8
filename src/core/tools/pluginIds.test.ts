import { expect, test } from 'vitest';
import { deduplicateRagPluginsAgainstBuiltIns } from './builtInChannels';
import { normalizeMediaGenerationToolIds, resolveUserDefaultMediaGenerationTools } from './mediaToolIds';
import { dedupePluginIds, normalizePluginIds } from './pluginIds';
import { stripInternetToolsForLocalPrivacy } from './privacyFilters';

test('only lists from storage have their old names mapped', () => {
  const ids = [' web_search ', 'websearch', 7, '', 'constructor', 'constructor '];
  expect(normalizePluginIds(ids)).toEqual(['websearch', 'constructor']);
  expect(dedupePluginIds(ids)).toEqual(['web_search', 'websearch', 'constructor']);
  expect(normalizePluginIds('websearch')).toEqual([]);
});

test('unknown ids are dropped only when asked, and only against a catalog that has loaded', () => {
  const ids = ['web_retrieve', 'x'];
  expect(normalizePluginIds(ids, { filterUnknown: true, knownPluginIds: ['webget'] })).toEqual(['webget']);
  expect(normalizePluginIds(ids, { filterUnknown: true, knownPluginIds: [] })).toEqual(['webget', 'x']);
  expect(normalizePluginIds(ids, { knownPluginIds: ['webget'] })).toEqual(['webget', 'x']);
});

test.each([
  ['local', ['x'], false],
  ['Local', ['research', 'x', 'grounding'], true],
])('the privacy level %s', (privacyLevel, ragPluginIds, nativeWebSearch) => {
  const input = { privacyLevel, ragPluginIds: ['research', 'x', 'grounding'], nativeWebSearch: true };
  expect(stripInternetToolsForLocalPrivacy(input)).toEqual({
    ragPluginIds,
    nativeWebSearch,
    knowledgeGrounding: false,
    webGroundingRecall: false,
  });
});

test.each([
  [{ mediaToolIds: ['generate_image'], externalFiles: true }, ['cad', 'docx']],
  [{ mediaToolIds: ['generate_3d'], externalFiles: false }, ['directory', 'docx']],
])('the channels %j leave %j', (channels, left) => {
  expect(deduplicateRagPluginsAgainstBuiltIns(['file', 'image', 'cad', 'directory', 'docx'], channels)).toEqual(left);
});

test('media tools need their flag, and 3D is never a default', () => {
  const flags = { musicEnabled: true, threeDEnabled: true };
  const stored = ['generate_3d', 'generate_video', 'generate_image', 'generate_image', 'other'];
  expect(normalizeMediaGenerationToolIds(stored, true, flags)).toEqual(['generate_3d', 'generate_image']);
  expect(resolveUserDefaultMediaGenerationTools({}, true, flags)).toEqual(['generate_image', 'generate_music']);
  expect(resolveUserDefaultMediaGenerationTools({}, false, flags)).toEqual([]);
});

test('a stored empty list means no media tools', () => {
  expect(resolveUserDefaultMediaGenerationTools({ defaultMediaGenerationTools: [] })).toEqual([]);
});
