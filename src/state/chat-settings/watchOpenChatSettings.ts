/*
 * Fills the chat settings store from the cached conversation and the account settings. It listens to the cache and
 * not to React, so a send finds the privacy mode the moment its read is back, whether or not anything has rendered.
 */
import { queryClient } from '@/api/queryClient';
import { persistAccountOrvaneMode } from '@/api/settings/accountSettings';
import { readUnsavedPreview, unsavedPrivacyMode } from '@/api/settings/unsavedPrivacyMode';
import { conversationQuery, settingsQuery } from '@/api/sharedQueries';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { chatViewFromSimplifiedChatView, orvaneModeToEncryptionMode, strictestMode } from '@/core/settings/chatModes';
import type { ChatSettings, EncryptionMode } from '@/core/settings/types';
import { logWarning } from '@/platform/log';
import { useAppStore } from '@/state/useAppStore';
import { useChatSettingsStore } from './useChatSettingsStore';

/** The account's chat view as the new chat last took it. */
let seenChatView: boolean | undefined;
/** The account's mode and the unsaved one when the held chats last took theirs. */
let followedModes: unknown[] = [];

const store = () => useChatSettingsStore.getState();
const openChatId = () => useAppStore.getState().activeConversationId;
const recordOf = (id: string | null) => (id ? queryClient.getQueryData(conversationQuery(id).queryKey) : undefined);
const account = () => queryClient.getQueryData(settingsQuery.queryKey);

const isSame = (now: unknown[], before: unknown[]) => now.every((source, index) => source === before[index]);

/** Undefined until the account's settings have been read. */
function accountMode(): EncryptionMode | undefined {
  const settings = account();
  if (!settings) return undefined;
  return strictestMode([orvaneModeToEncryptionMode(settings.orvaneMode), unsavedPrivacyMode() ?? 'off']);
}

function accountChatView(): boolean | undefined {
  const stored = account()?.simplifiedChatView;
  return typeof stored === 'boolean' ? stored : undefined;
}

export function hydrateConversationSettings(conversationId: string): void {
  const record = recordOf(conversationId);
  // Without a record hydration yields defaults, which must not replace what a new chat has just handed over.
  if (!record && store().byKey[conversationId]) return;
  store().hydrate(conversationId, record, accountMode(), accountChatView());
}

/**
 * Hydration keeps the mode that a chat holds. A mode that was changed in the settings, in another chat or on another
 * device is therefore handed to every held chat here, after which a conversation's own mode wins again.
 */
export function followAccountMode(): void {
  const mode = accountMode();
  const modes = [mode, unsavedPrivacyMode()];
  if (isSame(modes, followedModes)) return;
  followedModes = modes;
  if (!mode) return;
  for (const key of Object.keys(store().byKey)) {
    store().patch(key, { encryptionMode: mode });
    hydrateConversationSettings(key);
  }
}

/** The settings for a message that goes out now. */
export function chatSettingsInForce(key: string): ChatSettings {
  // The cache tells its readers of a new mode only a moment after it holds it.
  followAccountMode();
  return store().get(key);
}

/** The view is applied only when it changes, so that it doesn't undo the new chat's own choice. */
function applyChatViewToNewChat(): void {
  const chatView = accountChatView();
  if (chatView === undefined || chatView === seenChatView) return;
  seenChatView = chatView;
  store().patch(CHAT_SETTINGS_DRAFT_KEY, { chatView: chatViewFromSimplifiedChatView(chatView) });
}

function resetNewChat(): void {
  store().reset(CHAT_SETTINGS_DRAFT_KEY);
  seenChatView = undefined;
  applyChatViewToNewChat();
  const encryptionMode = accountMode();
  if (encryptionMode) store().patch(CHAT_SETTINGS_DRAFT_KEY, { encryptionMode });
}

/** Saves the "preview" that was chosen shortly before the app was closed, or couldn't be saved. */
async function saveUnsavedPreview(): Promise<void> {
  if (await readUnsavedPreview()) await persistAccountOrvaneMode('preview');
}

/**
 * Keeps the store in step with the open chat until the returned function is called. The new chat starts afresh each time
 * it is entered, unless its first message is on its way.
 */
export function watchOpenChatSettings(isNewChatSending = () => false): () => void {
  let hydratedFrom: unknown[] = [];

  function hydrateIfChanged(): void {
    const id = openChatId();
    const sources = [id, recordOf(id), accountMode(), accountChatView()];
    if (isSame(sources, hydratedFrom)) return;
    hydratedFrom = sources;
    if (id) hydrateConversationSettings(id);
  }

  function enterOpenChat(): void {
    hydrateIfChanged();
    if (!openChatId() && !isNewChatSending()) resetNewChat();
  }

  const stops = [
    useAppStore.subscribe((now, before) => now.activeConversationId !== before.activeConversationId && enterOpenChat()),
    queryClient.getQueryCache().subscribe((event) => {
      if (event.type !== 'updated' || event.action.type !== 'success') return;
      // The new chat follows the account also when it isn't open: its first message may still be on its way.
      applyChatViewToNewChat();
      followAccountMode();
      hydrateIfChanged();
    }),
  ];
  followAccountMode();
  enterOpenChat();
  saveUnsavedPreview().catch((error: unknown) => logWarning('privacyMode', 'saving "preview" failed', error));
  return () => stops.forEach((stop) => stop());
}
