import { expect, test } from 'vitest';
import { resolvePluginsForSend } from './resolvePluginsForSend';
import { buildMetadataPatchFromSettings } from './subAgents';

test.each([
  ['auto', ['always', 'websearch', 'webget']],
  ['manual', ['always', 'chosen']],
  ['off', ['always']],
] as const)('the plugins in mode %s', (selectionMode, ids) => {
  const lists = { alwaysOnPluginIds: ['always'], selectedIds: ['chosen'], detectedIds: ['web_search'] };
  expect(resolvePluginsForSend({ ...lists, selectionMode, knowledgeGrounding: true })).toEqual(ids);
});

test.each([
  [{}, {}],
  [{ mode: 'off' }, { sub_agent_mode: null, sub_agent_model_id: null, sub_agent_max_concurrency: null }],
  [
    { mode: 'auto', modelId: ' ', maxConcurrency: 0.5 },
    { sub_agent_mode: 'auto', sub_agent_max_concurrency: 1 },
  ],
  [
    { mode: 'auto', modelId: ' m ' },
    { sub_agent_mode: 'auto', sub_agent_model_id: 'm', sub_agent_max_concurrency: 5 },
  ],
])('the metadata patch for the sub-agent settings %j', (multitask, patch) => {
  expect(buildMetadataPatchFromSettings({ multitask })).toStrictEqual(patch);
});
