/*
 * Fills the chat settings store from the cached conversation and the account settings. It listens to the cache and
 * not to React, so a send finds the privacy mode the moment its read is back, whether or not anything has rendered.
 */
import { queryClient } from '@/api/queryClient';
import { persistAccountOrvaneMode } from '@/api/settings/accountSettings';
import { readUnsavedPreview, unsavedPrivacyMode } from '@/api/settings/unsavedPrivacyMode';
import { conversationQuery, publicConfigQuery, settingsQuery } from '@/api/sharedQueries';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { completeUserControls } from '@/core/policy/completeUserControls';
import { chatViewFromSimplifiedChatView, orvaneModeToEncryptionMode, strictestMode } from '@/core/settings/chatModes';
import type { ChatSettings, ChatView, EncryptionMode } from '@/core/settings/types';
import { logWarning } from '@/platform/log';
import { useAppStore } from '@/state/useAppStore';
import { useChatSettingsStore } from './useChatSettingsStore';

/** What the held chats last took from the account, and what else their privacy mode depended on at that time. */
let followed: unknown[] = [];

const store = () => useChatSettingsStore.getState();
const openChatId = () => useAppStore.getState().activeConversationId;
const recordOf = (id: string | null) => (id ? queryClient.getQueryData(conversationQuery(id).queryKey) : undefined);
const account = () => queryClient.getQueryData(settingsQuery.queryKey);
const policy = () => completeUserControls(queryClient.getQueryData(publicConfigQuery.queryKey)?.userControls);

const isSame = (now: unknown[], before: unknown[]) => now.every((source, index) => source === before[index]);

/** What a chat takes from the account, unless its conversation has its own. Empty until the account has been read. */
function accountChoices(): { encryptionMode?: EncryptionMode; chatView?: ChatView } {
  const settings = account();
  if (!settings) return {};
  const { orvaneMode, simplifiedChatView } = settings;
  const { editable, value } = policy().orvane.mode;
  // The account may store a weaker mode than an administrator imposes. Only "preview" counts as imposed, since "auto"
  // also stands for a portal that names no mode.
  const imposed = !editable && value === 'preview' ? value : 'off';
  const stored = orvaneModeToEncryptionMode(orvaneMode);
  const encryptionMode = strictestMode([stored, imposed, unsavedPrivacyMode() ?? 'off']);
  if (typeof simplifiedChatView !== 'boolean') return { encryptionMode };
  return { encryptionMode, chatView: chatViewFromSimplifiedChatView(simplifiedChatView) };
}

export function hydrateConversationSettings(conversationId: string): void {
  const record = recordOf(conversationId);
  // Without a record hydration yields defaults, which must not replace what a new chat has just handed over.
  if (!record && store().byKey[conversationId]) return;
  const { encryptionMode } = accountChoices();
  store().hydrate(conversationId, record, encryptionMode, account()?.simplifiedChatView);
  if (!encryptionMode || policy().orvane.mode.editable) return;
  // Where an administrator controls the account's mode, a conversation's own one may only check more.
  const modes = [encryptionMode, store().get(conversationId).encryptionMode];
  store().patch(conversationId, { encryptionMode: strictestMode(modes) });
}

/**
 * Hydration keeps the mode that a chat holds. What was changed in the settings, in another chat or on another device is
 * therefore handed to every held chat here, after which a conversation's own choice wins again.
 */
export function followAccount(): void {
  const choices = accountChoices();
  const sources = [choices.encryptionMode, choices.chatView, unsavedPrivacyMode(), policy().orvane.mode.editable];
  if (isSame(sources, followed)) return;
  followed = sources;
  for (const key of Object.keys(store().byKey)) {
    store().patch(key, choices);
    hydrateConversationSettings(key);
  }
}

/** The settings for a message that goes out now. */
export function chatSettingsInForce(key: string): ChatSettings {
  // The cache tells its readers of a new mode only a moment after it holds it.
  followAccount();
  const settings = store().get(key);
  // What a conversation stores as its own mode may be older than this choice.
  return unsavedPrivacyMode() === 'preview' ? { ...settings, encryptionMode: 'preview' } : settings;
}

function resetNewChat(): void {
  store().reset(CHAT_SETTINGS_DRAFT_KEY);
  store().patch(CHAT_SETTINGS_DRAFT_KEY, accountChoices());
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
    const sources = [id, recordOf(id)];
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
      followAccount();
      hydrateIfChanged();
    }),
  ];
  followAccount();
  enterOpenChat();
  saveUnsavedPreview().catch((error: unknown) => logWarning('privacyMode', 'saving "preview" failed', error));
  return () => stops.forEach((stop) => stop());
}
