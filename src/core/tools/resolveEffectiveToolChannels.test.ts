import { describe, expect, it } from 'vitest';
import type { MentionItem } from '@/core/mentions/types';
import { resolveMentionToolOverrides, type MentionContextResult } from './channelOverrides';
import { resolveEffectiveToolChannels, type ToolChannelInputs } from './resolveEffectiveToolChannels';
import { DEFAULT_TOOL_ACCESS } from './toolAccess';
import { computeToolsPolicy, countActiveToolChannels } from './toolsPolicy';
import type { EffectiveToolChannels } from './types';

type Inputs = Partial<ToolChannelInputs>;
type Channels = Partial<EffectiveToolChannels>;

const mention = (namespace: string, title = namespace, data = {}) => ({ namespace, title, data }) as MentionItem;
const resolve = (inputs: Inputs) => resolveEffectiveToolChannels({ toolAccess: DEFAULT_TOOL_ACCESS, ...inputs });
const TOOLS_OFF: Inputs = { toolAccess: { ...DEFAULT_TOOL_ACCESS, mode: 'off' } };
const CLOSED = resolve(TOOLS_OFF);

describe('the plugins of a turn', () => {
  const WEB_ON = { webSearchEnabled: true, webGetEnabled: true };
  it.each<[string, Inputs, string[]]>([
    [
      'pins',
      {
        ...WEB_ON,
        alwaysOnPluginIdsOverride: ['a', 'b'],
        pinnedOffPluginIdsOverride: ['b', 'websearch'],
        autoDetectedPluginIds: ['b', 'c'],
      },
      ['a', 'c', 'webget'],
    ],
    [
      "a pin leaves the conversation's own",
      { webSearchEnabled: true, conversationPlugins: ['websearch'], pinnedOffPluginIdsOverride: ['websearch'] },
      ['websearch'],
    ],
    ['a web switch does not', { conversationPlugins: ['websearch', 'simple-websearch', 'webget'] }, []],
    ['no grounding', { ...WEB_ON, conversationPlugins: ['grounding'] }, ['websearch', 'webget']],
    ['aliases stay', { conversationPlugins: ['web_search'], explicitPluginId: 'x' }, ['web_search', 'x']],
    [
      'office plugins fold into one',
      { officeGenerationFeatureEnabled: true, conversationPlugins: ['docx', 'office', 'x'] },
      ['x', 'office'],
    ],
    [
      'built-in channels',
      { conversationMediaGenerationTools: ['generate_3d'], conversationPlugins: ['cad', 'image', 'file', 'directory'] },
      [],
    ],
    ['attached e-mails', { attachedEmailIds: [{}] }, ['email']],
    [
      'local privacy',
      { ...WEB_ON, privacyLevel: 'local', knowledgeGrounding: true, conversationPlugins: ['grounding', 'x'] },
      ['x'],
    ],
  ])('%s', (_name, inputs, ids) => {
    const bare = { webSearchEnabled: false, webGetEnabled: false, officeGenerationFeatureEnabled: false };
    expect(resolve({ ...bare, ...inputs }).ragPluginIds).toEqual(ids);
  });
});

it.each<[Inputs, Channels]>([
  [
    {},
    {
      ragPluginIds: ['websearch', 'webget', 'office'],
      memory: true,
      knowledgebase: false,
      multitask: false,
      mcp: false,
      toolsPolicy: 'normal',
    },
  ],
  [
    { autoDetectedPluginIds: ['b'], pinnedOffPluginIdsOverride: ['b'] },
    { suppressedAutoDetections: [{ id: 'b', reason: 'Detected for this turn, but pinned off' }] },
  ],
  [{ settings: { memoryDefaultEnabled: false } }, { memory: false }],
  [{ settings: { memoryDefaultEnabled: false }, memoryMode: 'enabled' }, { memory: true }],
  [{ memoryMode: 'disabled' }, { memory: false }],
  [
    { knowledgebaseAuto: true, conversationMcpTools: [{}], subAgentMode: 'auto' },
    { knowledgebase: true, mcp: true, multitask: true },
  ],
  [
    { conversationMediaGenerationTools: ['generate_video', 'x'], imageStudioEnabled: false },
    { mediaToolIds: ['generate_video', 'x'] },
  ],
  [{ imageStudioEnabled: false }, { mediaToolIds: [] }],
  [
    {
      settings: { defaultMediaGenerationTools: ['generate_3d', 'generate_image'] },
      mediaGenerationFlags: { threeDEnabled: true },
    },
    { mediaToolIds: ['generate_image'] },
  ],
  [{ knowledgeGrounding: true }, { webResearch: true }],
  [{ knowledgeGrounding: true, privacyLevel: 'local' }, { webResearch: false }],
  [{ conversationAttachmentCount: 1 }, { overrides: [] }],
])('with tools on, %j gives %j', (inputs, channels) => {
  expect(resolve(inputs)).toMatchObject(channels);
});

it.each<[Inputs, Channels]>([
  [
    {
      conversationPlugins: ['a'],
      autoDetectedPluginIds: ['b'],
      pinnedOffPluginIdsOverride: ['b'],
      knowledgeGrounding: true,
    },
    { toolsPolicy: 'none' },
  ],
  [
    { conversationAttachmentCount: 1 },
    {
      fileRetrieval: true,
      toolsPolicy: 'normal',
      overrides: [{ channel: 'fileRetrieval', reason: 'conversation has attached files' }],
    },
  ],
  [
    { mentions: [mention('knowledgebase', 'A')] },
    {
      knowledgebase: true,
      toolsPolicy: 'normal',
      overrides: [{ channel: 'knowledgebase', reason: '@-mention knowledgebase', mentionTitles: ['A'] }],
    },
  ],
])('with tools off, %j opens only %j', (inputs, opened) => {
  expect(resolve({ ...TOOLS_OFF, ...inputs })).toEqual({ ...CLOSED, ...opened });
});

it.each<[Channels, string, number]>([
  [{ diagrams: true }, 'none', 0],
  [{ officeGeneration: true }, 'normal', 0],
  [{ ragPluginIds: ['a', 'b'], mediaToolIds: ['c'] }, 'normal', 2],
  [
    {
      memory: true,
      knowledgebase: true,
      fileRetrieval: true,
      webResearch: true,
      multitask: true,
      mcp: true,
      externalFiles: true,
    },
    'normal',
    7,
  ],
])('%j has the policy %s and counts %d', (opened, policy, count) => {
  const channels = { ...CLOSED, ...opened };
  expect([computeToolsPolicy(channels), countActiveToolChannels(channels)]).toEqual([policy, count]);
});

describe('mention overrides', () => {
  const entry = mention('knowledgebase');
  const picture = mention('media');
  const plugin = mention('plugins', 'P', { pluginId: 'p' });

  it.each<[MentionItem[], MentionContextResult | undefined, string[]]>([
    [[mention('chats')], undefined, []],
    [[mention('files')], undefined, ['@-mention file or media', '@-mention external file or folder']],
    [[mention('virtual-folder')], undefined, ['@-mention external file or folder']],
    [
      [entry],
      { failedMentions: [entry, picture] },
      ['@-mention knowledgebase', 'failed to inline @-mention file context'],
    ],
    [
      [],
      { contexts: [entry, picture].map((item) => ({ mention: item, truncated: true })) },
      ['truncated @-mention knowledgebase context', 'truncated @-mention file context'],
    ],
    [[plugin], undefined, ['@-mention plugin']],
    [[plugin], { pluginsToAdd: [] }, []],
  ])('case %#', (mentions, context, reasons) => {
    expect(resolveMentionToolOverrides(mentions, context).map(({ reason }) => reason)).toEqual(reasons);
  });
});
