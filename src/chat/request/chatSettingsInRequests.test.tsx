import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { beforeEach, describe, expect, it, onTestFinished } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { runAccountChangeCleanups } from '@/api/session/sessionCleanup';
import { useConversation } from '@/api/sharedQueries';
import { normalizeStoredConversation } from '@/api/storage/normalizeStoredConversation';
import type { ChatSettingsPatch } from '@/core/chat-settings/chatSettings';
import { optimisticSettingsFields } from '@/core/chat-settings/conversationFields';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import type { Conversation } from '@/core/conversations/types';
import { AutoModelVirtual } from '@/core/models/autoModel';
import type { SettingsDocument } from '@/core/settings/types';
import { wait } from '@/platform/wait';
import {
  applyChatAiField,
  flushDraftSettingsToConversation,
  persistHeldPlugins,
} from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { watchOpenChatSettings } from '@/state/chat-settings/watchOpenChatSettings';
import { useAppStore } from '@/state/useAppStore';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { buildSendChatRequest } from './buildSendChatRequest';

const ID = 'c1';
const DIALOG = `/api/storage?type=dialog&id=${ID}`;
const RECORD = { queryKey: queryKeys.conversation(ID) };
const store = useChatSettingsStore.getState();

/** Runs `action` and lets the cache tell its readers, which it does on a timer. */
const settle = (action: () => unknown = () => {}) =>
  act(async () => {
    await action();
    await wait(15);
  });

const choose = (key: string, patch: ChatSettingsPatch) => settle(() => store.patch(key, patch));
const changeAccount = (account: SettingsDocument) =>
  settle(() => queryClient.setQueryData(queryKeys.settings, account));
const readAgain = () => settle(() => queryClient.refetchQueries(RECORD));

function gate() {
  let open = () => {};
  const opened = new Promise<void>((resolve) => (open = resolve));
  return { opened, open };
}

/** A chat screen reduced to its settings, before a portal that stores one conversation. */
async function openChat(conversationId: string | null, document: object = {}, heldRead?: Promise<void>) {
  const portal = { document, read: heldRead, write: undefined as Promise<void> | undefined, refuses: false };
  const sent = stubEndpoints({
    [`GET ${DIALOG}`]: async () => {
      const answer = { ...portal.document };
      await portal.read;
      return answer;
    },
    [`PATCH ${DIALOG}`]: async (fields) => {
      await portal.write;
      return portal.refuses ? new Response(null, { status: 500 }) : Object.assign(portal.document, fields);
    },
    'GET /api/storage?type=settings': () => new Promise(() => {}),
    'POST /api/plugins/detect': () => ({ detectedPlugins: [{ id: 'detected' }] }),
  });
  const { setActiveConversationId: switchTo } = useAppStore.getState();
  switchTo(conversationId);
  onTestFinished(watchOpenChatSettings());
  renderHook(() => useConversation(useAppStore((state) => state.activeConversationId)), {
    wrapper: ({ children }) => <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>,
  });
  await settle();
  const patches = () => sent.filter(({ method }) => method === 'PATCH').map(({ body }) => body);
  const shown = () => store.get(useAppStore.getState().activeConversationId ?? CHAT_SETTINGS_DRAFT_KEY);
  return { portal, switchTo, patches, shown };
}

/** Shows the question in the cached record, as a send does, then builds the request. */
async function send(recordFields: object = {}) {
  const userMessage = { role: 'user' as const, content: 'Hi' };
  const record = queryClient.getQueryData<Conversation>(RECORD.queryKey) ?? normalizeStoredConversation({}, ID);
  const conversation = { ...record, ...recordFields, messages: [...record.messages, userMessage] };
  await settle(async () => {
    await queryClient.cancelQueries(RECORD);
    queryClient.setQueryData(RECORD.queryKey, conversation);
  });
  return buildSendChatRequest({
    settings: store.get(ID),
    model: AutoModelVirtual,
    userMessage,
    conversationId: ID,
    wasExistingConversation: true,
    systemPrompt: '',
    conversation,
    globalSettings: null,
    pluginCatalog: [],
    groundingSourceIds: [],
    imageStudioEnabled: true,
  });
}

beforeEach(async () => {
  queryClient.clear();
  await runAccountChangeCleanups();
});

describe('a new chat', () => {
  it('keeps its choices when settings of the account change, and starts afresh when entered again', async () => {
    const { switchTo, shown } = await openChat(null);
    await choose(CHAT_SETTINGS_DRAFT_KEY, { folderId: 'work', ai: { temperature: 0.3 } });
    await changeAccount({ orvaneMode: 'disabled', simplifiedChatView: false });
    expect(shown()).toMatchObject({
      folderId: 'work',
      ai: { temperature: 0.3 },
      encryptionMode: 'off',
      chatView: 'advanced',
    });

    await settle(() => switchTo(ID));
    await settle(() => switchTo(null));
    expect(shown()).toMatchObject({ folderId: null, encryptionMode: 'off', chatView: 'advanced' });
  });

  it('hands folder and model options to its conversation, for the first turn and all later ones', async () => {
    const { portal, switchTo, shown, patches } = await openChat(null, {}, gate().opened);
    await choose(CHAT_SETTINGS_DRAFT_KEY, { folderId: 'work', ai: { reasoningEffort: 'high' } });
    const slowFlush = gate();
    portal.write = slowFlush.opened;

    let promoted = store.get(ID);
    await settle(() => {
      promoted = store.promoteDraftToConversation(ID);
      switchTo(ID);
      void flushDraftSettingsToConversation(ID, promoted);
    });
    const chosen = { folderId: 'work', reasoningEffort: 'high' };
    expect(shown().folderId).toBe('work');
    expect(await send(optimisticSettingsFields(promoted))).toMatchObject({ ...chosen, temperature: 0.7 });
    expect(shown()).toEqual(promoted);

    portal.read = undefined;
    await settle(slowFlush.open);
    await readAgain();
    expect(await send()).toMatchObject({ ...chosen, temperature: 0.7 });
    expect(patches()).toEqual([chosen]);
  });
});

describe('a conversation', () => {
  it('keeps an applied option through later hydrations, also beside a read that was answered before it', async () => {
    const { portal, shown } = await openChat(ID);
    const staleRead = gate();
    portal.read = staleRead.opened;
    await settle(() => void queryClient.refetchQueries(RECORD));

    await settle(() => Promise.all([applyChatAiField(ID, 'temperature', 0.3), applyChatAiField(ID, 'fastMode', true)]));
    await settle(staleRead.open);
    await changeAccount({ simplifiedChatView: false });

    expect(shown().ai).toEqual({ temperature: 0.3, fastMode: true });
    expect((await send()).temperature).toBe(0.3);
  });

  it('keeps an option that the portal refused, and says so', async () => {
    const { portal, shown } = await openChat(ID);
    portal.refuses = true;
    await settle(() => expect(applyChatAiField(ID, 'verbosity', 'low')).rejects.toMatchObject({ status: 500 }));
    expect(shown().ai).toEqual({ verbosity: 'low' });
  });

  it('runs the next turn with an option and a plugin that the portal refused, until another device picks others', async () => {
    const { portal, shown } = await openChat(ID, { temperature: 0.9 });
    portal.refuses = true;
    await settle(() => applyChatAiField(ID, 'temperature', 0.3).catch(() => {}));
    for (const selectedIds of [['a', 'lost'], ['a']]) {
      await choose(ID, { plugins: { selectionMode: 'manual', selectedIds } });
      await settle(() => persistHeldPlugins(ID).catch(() => {}));
    }
    expect(await send()).toMatchObject({ temperature: 0.3, plugins: expect.arrayContaining(['a']) });
    // The portal had stored the first choice all the same.
    portal.document = { plugins: ['a', 'lost'] };
    await readAgain();
    expect(shown().plugins.selectedIds).toEqual(['a']);

    for (const plugins of [['b'], []]) {
      portal.document = { plugins };
      await readAgain();
      expect(shown().plugins.selectedIds).toEqual(plugins);
      expect((await send()).plugins).not.toContain('a');
    }
  });

  it('sends and detects no plugins once they are off, also if the portal refused that, and after a restart', async () => {
    const { portal, shown } = await openChat(ID, { plugins: ['a'] });
    portal.refuses = true;
    await choose(ID, { plugins: { selectionMode: 'off' } });
    await settle(() => persistHeldPlugins(ID).catch(() => {}));

    const first = await send();
    useChatSettingsStore.setState({ byKey: {} });
    await readAgain();
    const second = await send();
    // The save has arrived after all.
    portal.document = { plugins: [] };
    await readAgain();
    const sent = [first, second, await send()].map(({ plugins }) => plugins);
    expect(sent).toEqual(Array(3).fill(['websearch', 'webget', 'office']));
    expect(shown().plugins.selectionMode).toBe('off');
  });

  it('keeps plugins off that were switched off again during a slow read', async () => {
    const { portal, shown } = await openChat(ID);
    await choose(ID, { plugins: { selectionMode: 'off' } });
    await settle(() => persistHeldPlugins(ID));
    const slowRead = gate();
    Object.assign(portal, { document: { plugins: ['a'] }, read: slowRead.opened });
    await settle(() => void queryClient.refetchQueries(RECORD));
    await settle(() => persistHeldPlugins(ID));
    await settle(slowRead.open);
    await readAgain();
    expect(shown().plugins.selectionMode).toBe('off');
  });

  it('unticks no plugin when the save of an earlier tick ends', async () => {
    const { portal, shown } = await openChat(ID);
    const [first, second] = [gate(), gate()];
    for (const [selectedIds, save] of [
      [['a'], first],
      [['a', 'b'], second],
    ] as const) {
      portal.write = save.opened;
      await choose(ID, { plugins: { selectionMode: 'manual', selectedIds: [...selectedIds] } });
      await settle(() => void persistHeldPlugins(ID));
    }

    await readAgain();
    await settle(first.open);
    await readAgain();
    expect(shown().plugins.selectedIds).toEqual(['a', 'b']);
    await settle(second.open);
    expect((await send()).plugins?.slice(0, 2)).toEqual(['a', 'b']);

    // Then another device unticks one.
    portal.document = { plugins: ['b'] };
    await readAgain();
    expect(shown().plugins.selectedIds).toEqual(['b']);
  });

  it('stays in the folder to which another device has moved it when a choice is saved', async () => {
    const { patches } = await openChat(ID);
    await choose(ID, { plugins: { selectionMode: 'off' } });
    await settle(() => persistHeldPlugins(ID));
    expect(patches()).toEqual([{ plugins: [] }]);
  });

  it('takes over the knowledge toggles of each new last question, and only once', async () => {
    const question = (nodeId: string) => ({
      role: 'user',
      nodeId,
      knowledgeContext: { version: 1, knowledgebase: { auto: true } },
    });
    const { portal, shown } = await openChat(ID, { messages: [question('q1')] });
    await choose(ID, { knowledgeContext: { webResearch: true } });
    await changeAccount({ simplifiedChatView: false });
    expect(shown().knowledgeContext).toMatchObject({ knowledgebase: true, webResearch: true });

    portal.document = { messages: [question('q2')] };
    await readAgain();
    expect(shown().knowledgeContext).toMatchObject({ knowledgebase: true, webResearch: false });
  });

  it("opened before the account's settings, runs in the account's mode", async () => {
    const { shown } = await openChat(ID);
    await changeAccount({ orvaneMode: 'preview' });
    expect(shown().encryptionMode).toBe('preview');
  });

  it.each([
    [{}, { orvaneMode: 'disabled' }, 'preview'],
    [{}, {}, 'preview'],
    [{ metadata: { orvaneMode: 'auto' } }, { orvaneMode: 'disabled' }, 'auto'],
  ])('stored as %j follows the account from %j to "preview" as %s', async (fields, account, mode) => {
    queryClient.setQueryData(queryKeys.settings, account);
    const { shown, switchTo } = await openChat(ID, fields);
    await choose(ID, { encryptionMode: 'off' });
    await changeAccount({ orvaneMode: 'preview' });
    expect(shown().encryptionMode).toBe(mode);
    await settle(() => switchTo(null));
    await settle(() => switchTo(ID));
    expect(shown().encryptionMode).toBe(mode);
  });
});
