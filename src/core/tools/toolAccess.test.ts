import { expect, it } from 'vitest';
import type { SettingsDocument } from '@/core/settings/types';
import { DEFAULT_TOOL_ACCESS, mirrorToolAccessToLegacySettings, resolveToolAccessFromSettings } from './toolAccess';

it.each<[string, SettingsDocument | undefined, object]>([
  ['no document', undefined, DEFAULT_TOOL_ACCESS],
  ['a record that is none', { toolAccess: 'off' }, DEFAULT_TOOL_ACCESS],
  [
    'the older keys',
    {
      pluginMode: 'manual',
      alwaysOnPlugins: ['web_search'],
      defaultPlugins: ['web_search', 'calc'],
      memoryDefaultEnabled: false,
      knowledgeGrounding: false,
    },
    {
      extensions: { pluginMode: 'manual', alwaysOnPluginIds: ['websearch', 'calc'] },
      internal: { memory: false, webResearch: false, externalFiles: true },
    },
  ],
  ['the global switch', { toolAccess: { mode: 'auto', globalEnabled: false } }, { mode: 'off', globalEnabled: false }],
  ['an unknown mode', { toolAccess: { mode: 'x' } }, { mode: 'auto', globalEnabled: true }],
  [
    'stored ids as they are',
    { toolAccess: { extensions: { alwaysOnPluginIds: [' a', 3, 'a'] } } },
    { extensions: { alwaysOnPluginIds: [' a', 'a'] } },
  ],
  [
    'older ids beside a record without any',
    { toolAccess: {}, alwaysOnPlugins: ['a'] },
    { extensions: { alwaysOnPluginIds: ['a'] } },
  ],
  [
    'a record without switches',
    { toolAccess: [] },
    { internal: { ...DEFAULT_TOOL_ACCESS.internal, externalFiles: false } },
  ],
  [
    'the stored web research switch',
    { toolAccess: { internal: { webResearch: false } } },
    { internal: { webResearch: false } },
  ],
  [
    'the root key over that switch',
    { knowledgeGrounding: null, toolAccess: { internal: { webResearch: false } } },
    { internal: { webResearch: true } },
  ],
])('reads %s', (_name, settings, expected) => {
  expect(resolveToolAccessFromSettings(settings)).toMatchObject(expected);
});

it('mirrors into the older keys, but leaves a stored grounding choice to its own writer', () => {
  const access = resolveToolAccessFromSettings({
    toolAccess: { extensions: { alwaysOnPluginIds: ['a'] }, internal: { webResearch: false } },
  });
  expect(mirrorToolAccessToLegacySettings({ ...access, mode: 'off' }, { darkMode: 'dark' })).toMatchObject({
    darkMode: 'dark',
    toolAccess: { globalEnabled: false },
    alwaysOnPlugins: ['a'],
    defaultPlugins: ['a'],
    knowledgeGrounding: false,
  });
  expect(mirrorToolAccessToLegacySettings(access, { knowledgeGrounding: true }).knowledgeGrounding).toBe(true);
});
