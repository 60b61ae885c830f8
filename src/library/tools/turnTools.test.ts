import { expect, it } from 'vitest';
import type { MentionItem } from '@/core/mentions/types';
import { resolveEffectiveToolChannels } from '@/core/tools/resolveEffectiveToolChannels';
import { DEFAULT_TOOL_ACCESS } from '@/core/tools/toolAccess';
import { buildBasicAuthHeaderValue, catalogModuleUrl } from './mcpServers';
import { resolveBootstrapMediaToolsOnMasterEnable } from './mediaTools';
import { hasConversationPluginStateChanged, resolvePluginsToPersist } from './plugins';
import { applyKnowledgeGroundingToSettings } from './toolAccess';
import { applyPostMentionContextToChannels, requestsLiveWebResearch } from './turnChannels';

it.each([
  ['Was ist los?', true],
  ['Wetter übermorgen', true],
  ["today's headlines", true],
  ['Unwetter in Bayern', false],
  ['Suche das Netz ab', true],
  ['Suche\ndas Netz ab', false],
])('%j asks for live web research: %s', (text, expected) => {
  expect(requestsLiveWebResearch(text)).toBe(expected);
});

it('applies a later mention context to a copy of the channels', () => {
  const closed = resolveEffectiveToolChannels({ toolAccess: { ...DEFAULT_TOOL_ACCESS, mode: 'off' } });
  const before = structuredClone(closed);
  const plugin = { namespace: 'plugins', title: 'P', data: { pluginId: 'p' } } as MentionItem;
  expect(applyPostMentionContextToChannels(closed, [plugin], { pluginsToAdd: ['p'] })).toMatchObject({
    ragPluginIds: ['p'],
    toolsPolicy: 'normal',
  });
  expect(closed).toEqual(before);
});

it('does not persist what was only detected', () => {
  const turn = { autoDetectedPluginIds: ['det', 'alw'], conversationPlugins: ['alw', 'a'] };
  const pluginsToPersist = resolvePluginsToPersist({
    ...turn,
    turnRagPluginIds: ['a', 'det', 'alw'],
    alwaysOnPluginIds: [],
  });
  expect(pluginsToPersist).toEqual(['a', 'alw']);
  expect(hasConversationPluginStateChanged({ ...turn, pluginsToPersist, autoDetectedPluginIds: [] })).toBe(true);
});

it('switches web research with the grounding', () => {
  expect(applyKnowledgeGroundingToSettings({ knowledgeGrounding: true }, DEFAULT_TOOL_ACCESS, false)).toMatchObject({
    knowledgeGrounding: false,
    toolAccess: { internal: { webResearch: false } },
  });
});

it('yields some media tool when the user switches them on', () => {
  expect(resolveBootstrapMediaToolsOnMasterEnable({ defaultMediaGenerationTools: [] })).toEqual(['generate_image']);
});

it('builds the address and the authorization of a module', () => {
  expect(catalogModuleUrl(' https://bms.example.com// ', { path: '/jobs/mcp' })).toBe(
    'https://bms.example.com/jobs/mcp',
  );
  expect(buildBasicAuthHeaderValue('jörg', '€')).toBe(`Basic ${Buffer.from('jörg:€').toString('base64')}`);
});
