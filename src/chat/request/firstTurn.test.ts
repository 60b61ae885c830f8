import { expect, it } from 'vitest';
import { sendJson } from '@/api/client/apiRequest';
import { fetchPluginsCatalog } from '@/api/services/plugins';
import { createConversationShell, fetchConversation } from '@/api/storage/conversations';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { buildChatRequestBody } from '@/core/chat-turn/buildChatRequestBody';
import { systemPromptFor } from '@/core/chat-turn/systemPromptFor';
import { AutoModelVirtual } from '@/core/models/autoModel';
import { flushDraftSettingsToConversation } from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { signedInPortal } from '@/testing/signedInPortal';
import { buildSendChatRequest } from './buildSendChatRequest';

it("has the portal take a new chat's first turn, and gives the same settings back after a restart", async () => {
  await signedInPortal();
  const store = useChatSettingsStore.getState();
  store.patch(CHAT_SETTINGS_DRAFT_KEY, {
    folderId: 'work',
    knowledgeContext: { webResearch: true },
    ai: { reasoningEffort: 'high' },
  });

  const { id: conversationId } = await createConversationShell();
  const settings = store.promoteDraftToConversation(conversationId);
  await flushDraftSettingsToConversation(conversationId, settings);
  const request = await buildSendChatRequest({
    settings,
    model: AutoModelVirtual,
    userMessage: { role: 'user', content: 'Write an email to Ann', nodeId: 'question' },
    conversationId,
    wasExistingConversation: true,
    systemPrompt: systemPromptFor(AutoModelVirtual),
    conversation: null,
    globalSettings: null,
    pluginCatalog: await fetchPluginsCatalog(),
    groundingSourceIds: [],
    imageStudioEnabled: true,
  });
  expect(request.plugins).toContain('email');
  await sendJson('POST', '/api/chat', buildChatRequestBody(request));

  store.reset(conversationId);
  store.hydrate(conversationId, await fetchConversation(conversationId));
  expect(store.get(conversationId)).toEqual(settings);
});
