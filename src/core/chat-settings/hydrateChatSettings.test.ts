import { expect, it } from 'vitest';
import type { Conversation } from '@/core/conversations/types';
import { defaultChatSettings, getPluginSummary, mergeChatSettings, type ChatSettingsPatch } from './chatSettings';
import { buildConversationSettingsPatch } from './conversationFields';
import { hydrateChatSettings } from './hydrateChatSettings';

const settingsWith = (patch: ChatSettingsPatch) => mergeChatSettings(defaultChatSettings(), patch);
const question = (knowledgeContext?: object) => ({ role: 'user', content: 'Hi', knowledgeContext });
const FILES_ONLY = { version: 1, memories: { state: 'disabled' }, files: { auto: true, namespaces: [] } };

it.each<[string, object, ChatSettingsPatch | undefined, ChatSettingsPatch]>([
  [
    'stored plugins',
    { plugins: ['a', 'b'], folderId: 'f' },
    undefined,
    { folderId: 'f', plugins: { selectionMode: 'manual', selectedIds: ['a', 'b'] } },
  ],
  ['plugins that are no list', { plugins: 'a' }, { plugins: { selectionMode: 'manual', selectedIds: ['a'] } }, {}],
  [
    'plugins as they were chosen here',
    { plugins: [], pluginSelection: { selectionMode: 'off', selectedIds: ['a'] } },
    undefined,
    { plugins: { selectionMode: 'off', selectedIds: ['a'] } },
  ],
  [
    'a plugin that was ticked elsewhere since "off"',
    { plugins: ['a'] },
    { plugins: { selectionMode: 'off' } },
    { plugins: { selectionMode: 'manual', selectedIds: ['a'] } },
  ],
  [
    'model options',
    { temperature: 0, fastMode: false, verbosity: 'max', maxOutputMode: 'max' },
    { ai: { reasoningEffort: 'low' } },
    { ai: { temperature: 0, fastMode: false, maxOutputMode: 'max' } },
  ],
  ['a temperature that was never stored', { temperature: 1, temperatureIsDefault: true }, undefined, {}],
  [
    "the last question's toggles",
    { messages: [question(FILES_ONLY)] },
    { knowledgeContext: { images: true } },
    { knowledgeContext: { files: true } },
  ],
  [
    'a last question of another version',
    { messages: [question(FILES_ONLY), question({ version: 2 })] },
    { knowledgeContext: { images: true } },
    { knowledgeContext: { images: true } },
  ],
  [
    "the conversation's own mode",
    { metadata: { orvaneMode: 'disabled' } },
    { encryptionMode: 'preview' },
    { encryptionMode: 'off' },
  ],
  [
    'held mode and view',
    {},
    { encryptionMode: 'preview', chatView: 'advanced' },
    { encryptionMode: 'preview', chatView: 'advanced' },
  ],
  ["the conversation's own view", { metadata: { chatView: 'advanced' } }, undefined, { chatView: 'advanced' }],
])('hydrates %s', (_name, stored, held, expected) => {
  const conversation = { messages: [], ...stored } as unknown as Conversation;
  expect(hydrateChatSettings({ conversation }, held && settingsWith(held)).settings).toStrictEqual(
    settingsWith(expected),
  );
});

it.each([
  ['auto', { folderId: null }, 'Auto (7)'],
  ['manual', { folderId: null, plugins: ['websearch'] }, 'Manual (1)'],
  ['off', { folderId: null, plugins: [] }, 'Off'],
] as const)('stores the plugin mode %s as %j', (selectionMode, fields, summary) => {
  const settings = settingsWith({ plugins: { selectionMode, selectedIds: ['web_search'] } });
  expect(buildConversationSettingsPatch(settings)).toStrictEqual(fields);
  expect(getPluginSummary(settings, 7)).toBe(summary);
});
