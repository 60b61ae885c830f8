import { describe, expect, it } from 'vitest';
import { normalizeStoredConversation } from '@/api/storage/normalizeStoredConversation';
import { defaultChatSettings, mergeChatSettings, type ChatSettingsPatch } from '@/core/chat-settings/chatSettings';
import { buildChatRequestBody } from '@/core/chat-turn/buildChatRequestBody';
import type { ChatMessage } from '@/core/messages/types';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { buildSendChatRequest, type BuildSendChatRequestArgs } from './buildSendChatRequest';

type Turn = Partial<BuildSendChatRequestArgs>;

const chat = (patch: ChatSettingsPatch): Turn => ({ settings: mergeChatSettings(defaultChatSettings(), patch) });
const stored = (fields: object): Turn => ({ conversation: normalizeStoredConversation({ ...fields }, 'c1') });
const asking = (fields: object): Turn => ({ userMessage: { role: 'user', content: 'Hi', ...fields } as ChatMessage });

/** The body as it goes over the wire, with a portal that proposes the plugin "detected". */
async function send(turn: Turn) {
  const detections = stubEndpoints({ 'POST /api/plugins/detect': () => ({ detectedPlugins: [{ id: 'detected' }] }) });
  const request = await buildSendChatRequest({
    settings: defaultChatSettings(),
    model: AutoModelVirtual,
    userMessage: { role: 'user', content: 'Hi' },
    conversationId: 'c1',
    wasExistingConversation: true,
    systemPrompt: ' Be brief. ',
    conversation: null,
    globalSettings: null,
    pluginCatalog: [{ id: 'detected' }, { id: 'python-calculator' }],
    groundingSourceIds: [],
    imageStudioEnabled: true,
    ...turn,
  });
  const body: Record<string, unknown> = JSON.parse(JSON.stringify(buildChatRequestBody(request)));
  return { body, detections };
}

it('writes the keys of a plain turn in order, and no others', async () => {
  const { body, detections } = await send({});

  expect(Object.keys(body).join(' ')).toBe(
    'model messages prompt temperature encryption plugins knowledgeGrounding orvaneMode knowledgeContext fastMode ' +
      'hasPersistedRecord usePolling conversationId folderId id proxyConnection effectiveToolChannels toolsPolicy',
  );
  expect(body).toMatchObject({
    messages: [{ content: 'Hi', knowledgeGrounding: false, knowledgeContext: body.knowledgeContext }],
    temperature: 0.7,
    plugins: ['detected', 'websearch', 'webget', 'office'],
    orvaneMode: 'auto',
    usePolling: true,
    folderId: null,
    id: 'c1',
  });
  expect(detections.map((request) => request.body)).toEqual([{ message: 'Hi', availablePlugins: ['detected'] }]);
});

describe('the body', () => {
  const WEB_RESEARCH = chat({ knowledgeContext: { webResearch: true } });
  const BRANCHED = stored({
    activeDialogIndex: 1,
    messages: [
      {
        role: 'user',
        nodeId: 'u',
        activeAssistantBranchIndex: 1,
        assistantBranchMetadata: { totalBranches: 2 },
        responses: [{ role: 'assistant' }, { role: 'assistant' }],
      },
    ],
  });

  it.each<[string, Turn, Record<string, unknown>]>([
    [
      'model options',
      chat({ ai: { temperature: 0, verbosity: 'low', fastMode: true, extendedCacheRetention: true } }),
      { temperature: 0, verbosity: 'low', fastMode: true, extendedCacheRetention: undefined },
    ],
    ['encryption off', chat({ encryptionMode: 'off' }), { encryption: false }],
    ['encryption with preview', chat({ encryptionMode: 'preview' }), { encryption: true }],
    ["the conversation's folder", stored({ folderId: 'old' }), { folderId: 'old' }],
    ["the chat's folder first", { ...stored({ folderId: 'old' }), ...chat({ folderId: 'new' }) }, { folderId: 'new' }],
    [
      'web research',
      { ...WEB_RESEARCH, groundingSourceIds: ['perplexity_sonar'] },
      {
        knowledgeGrounding: true,
        groundingUserInitiated: true,
        selectedGroundingSources: ['perplexity_sonar', 'perplexity_sonar_pro'],
      },
    ],
    [
      'web research that the account forbids',
      { ...WEB_RESEARCH, globalSettings: { knowledgeGrounding: false } },
      { knowledgeGrounding: false, groundingUserInitiated: undefined, selectedGroundingSources: undefined },
    ],
    [
      "a message's own knowledge",
      { ...WEB_RESEARCH, ...asking({ knowledgeGrounding: false, knowledgeContext: { version: 1 } }) },
      { knowledgeGrounding: false, knowledgeContext: { version: 1 } },
    ],
    [
      'files',
      asking({ files: [{}], fileContents: [{ metadata: {} }] }),
      { knowledgeGrounding: true, fileContents: [{ metadata: {} }] },
    ],
    [
      'no pending files',
      { ...asking({ files: [{}], fileContents: [] }), pendingFiles: [] },
      { knowledgeGrounding: false, fileContents: undefined },
    ],
    [
      'tools off',
      { globalSettings: { toolAccess: { mode: 'off' } } },
      { prompt: ' Be brief. ', plugins: [], toolsPolicy: 'none' },
    ],
    [
      'plugins picked by hand',
      {
        ...stored({ plugins: ['a'] }),
        ...chat({ plugins: { selectionMode: 'manual', selectedIds: ['web_retrieve'] } }),
        webToolToggles: { webSearch: false },
      },
      { plugins: ['a', 'webget', 'office'] },
    ],
    [
      'a detected plugin that is pinned off',
      { globalSettings: { toolAccess: { extensions: { pinnedOffPluginIds: ['detected'] } } } },
      { plugins: ['websearch', 'webget', 'office'] },
    ],
    [
      'a new first root',
      { ...BRANCHED, branchContextOverride: { activeDialogIndex: 0 } },
      { activeDialogIndex: 0, activePath: [{ nodeId: 'u', activeIndex: 1, branchType: 'assistant' }] },
    ],
  ])('with %s', async (_name, turn, expected) => {
    const { body } = await send(turn);
    expect(Object.fromEntries(Object.keys(expected).map((key) => [key, body[key]]))).toEqual(expected);
  });
});

it.each<[string, Turn]>([
  ['a regenerate', { skipPluginDetect: true }],
  ['tools off', { globalSettings: { toolAccess: { globalEnabled: false } } }],
  ['an account that picks by hand', { globalSettings: { pluginMode: 'manual' } }],
  ['a chat that picks by hand', chat({ plugins: { selectionMode: 'manual' } })],
  ['plugins off', chat({ plugins: { selectionMode: 'off' } })],
  ['a blank message', asking({ content: ' ' })],
])('detects nothing for %s', async (_name, turn) => {
  expect((await send(turn)).detections).toEqual([]);
});
