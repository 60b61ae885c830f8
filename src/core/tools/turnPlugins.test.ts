import { expect, it } from 'vitest';
import { getInstalledPluginIds, readPluginCatalog } from './pluginCatalog';
import { applyPinChange, resolvePinState } from './toolPins';
import { resolveAvailablePluginIdsForDetection, resolveTurnPluginBaseline } from './turnPlugins';

it.each([
  ['manual', ['a', 'c']],
  ['auto', ['a', 'b', 'c']],
] as const)('the baseline in %s mode is %j', (effectivePluginMode, ids) => {
  expect(
    resolveTurnPluginBaseline({
      conversationPlugins: ['a'],
      alwaysOnPluginIds: ['b'],
      effectivePluginMode,
      explicitPluginId: 'c',
    }),
  ).toEqual({
    pluginsForConversation: ids,
    explicitlyEnabledPluginIds: new Set(ids),
  });
});

it('offers an opt-in plugin for detection only once it is enabled', () => {
  const available = (...enabled: string[]) =>
    resolveAvailablePluginIdsForDetection(['calc', 'web'], new Set(enabled), new Set(['calc']));
  expect(available()).toEqual(['web']);
  expect(available('own', 'calc')).toEqual(['calc', 'web', 'own']);
});

it.each([
  [
    [{ id: ' a ' }, { id: 'b', isInstalled: false }, { id: '' }, {}, null, { id: 7 }],
    ['a', '7'],
  ],
  [{ plugins: [{ id: 'a' }] }, ['a']],
  [{ plugins: 3 }, []],
  [undefined, []],
])('the catalog answer %j has installed %j', (answer, ids) => {
  expect(getInstalledPluginIds(readPluginCatalog(answer))).toEqual(ids);
});

it('lets a pin off win, and moves a changed pin to the end of one list', () => {
  expect(resolvePinState('b', ['b'], ['b'])).toBe('off');
  expect(applyPinChange('b', 'on', ['a', 'b', 'c'], ['b'])).toEqual({ alwaysOnIds: ['a', 'c', 'b'], pinnedOffIds: [] });
});
