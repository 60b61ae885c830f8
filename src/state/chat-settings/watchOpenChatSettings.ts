/*
 * Fills the chat settings store from the cached conversation and the account settings. It listens to the cache and
 * not to React, so a send finds the privacy mode the moment its read is back, whether or not anything has rendered.
 */
import { queryClient } from '@/api/queryClient';
import { onAccountChange } from '@/api/session/sessionCleanup';
import { perSession } from '@/api/session/sessionSignal';
import { conversationQuery, settingsQuery } from '@/api/sharedQueries';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { chatViewFromSimplifiedChatView, orvaneModeToEncryptionMode } from '@/core/settings/chatModes';
import { asText } from '@/core/values/narrow';
import { useAppStore } from '@/state/useAppStore';
import { awaitsAccountMode, useChatSettingsStore } from './useChatSettingsStore';

type AccountChoice = { orvaneMode?: string; simplifiedChatView?: boolean };

/** The choices from a chat's own sheets that are being saved. */
const choicesBeingSaved = perSession((): AccountChoice[] => []);
/** The account's chat view as the new chat last took it. */
let seenChatView: boolean | undefined;
/** The account's stored privacy mode as the held chats last took it. Like them, it outlives a session. */
let followedMode: string | undefined;
onAccountChange(() => (followedMode = undefined));

const store = () => useChatSettingsStore.getState();
const openChatId = () => useAppStore.getState().activeConversationId;
const recordOf = (id: string | null) => (id ? queryClient.getQueryData(conversationQuery(id).queryKey) : undefined);

const isAccountRead = () => queryClient.getQueryData(settingsQuery.queryKey) !== undefined;
const accountMode = () => asText(queryClient.getQueryData(settingsQuery.queryKey)?.orvaneMode) || undefined;
const isModeBeingSaved = () => choicesBeingSaved().some(({ orvaneMode }) => orvaneMode);
/** A chat that is opened while a mode is being saved waits for it, or it would stay with the one before. */
const settledAccountMode = () => (isModeBeingSaved() ? undefined : accountMode());

/** A chat view that is being saved stands in for the account's, which lags behind it. */
function accountChatView(): boolean | undefined {
  const stored = queryClient.getQueryData(settingsQuery.queryKey)?.simplifiedChatView;
  const newest = choicesBeingSaved().findLast(({ simplifiedChatView }) => simplifiedChatView !== undefined);
  return newest?.simplifiedChatView ?? (typeof stored === 'boolean' ? stored : undefined);
}

/** Until `save` settles, no older account value undoes `choice`. A failed save leaves the chat with its choice too. */
export async function whileSavingChoice(choice: AccountChoice, save: Promise<void>): Promise<void> {
  const choices = choicesBeingSaved();
  choices.push(choice);
  await save.finally(() => {
    choices.splice(choices.indexOf(choice), 1);
    seenChatView = accountChatView();
    followAccountMode();
  });
}

export function hydrateConversationSettings(conversationId: string): void {
  const record = recordOf(conversationId);
  // Without a record hydration yields defaults, which must not replace what a new chat has just handed over.
  if (!record && store().byKey[conversationId]) return;
  store().hydrate(conversationId, record, settledAccountMode(), accountChatView());
}

/**
 * Hydration keeps the mode that a chat holds. A mode that was changed in the settings, in another chat or on another
 * device is therefore handed to every held chat here, after which a conversation's own mode wins again. A choice that
 * is being saved may still be refused, and spreads only afterwards.
 */
export function followAccountMode(): void {
  if (!isAccountRead() || isModeBeingSaved()) return;
  // An account that has never chosen a mode runs in this one.
  const mode = accountMode() ?? followedMode ?? 'auto';
  const hasChanged = followedMode !== undefined && mode !== followedMode;
  const heldKeys = Object.keys(store().byKey);
  // Only a change concerns a chat that has its mode already.
  const followers = hasChanged ? heldKeys : heldKeys.filter(awaitsAccountMode);
  followedMode = mode;
  for (const key of followers) {
    store().patch(key, { encryptionMode: orvaneModeToEncryptionMode(mode) });
    hydrateConversationSettings(key);
  }
}

/** The view is applied only when it changes, so that it doesn't undo the new chat's own choice. */
function applyChatViewToNewChat(): void {
  const chatView = accountChatView();
  if (chatView === undefined || chatView === seenChatView) return;
  seenChatView = chatView;
  store().patch(CHAT_SETTINGS_DRAFT_KEY, { chatView: chatViewFromSimplifiedChatView(chatView) });
}

function resetNewChat(): void {
  const { encryptionMode } = store().get(CHAT_SETTINGS_DRAFT_KEY);
  store().reset(CHAT_SETTINGS_DRAFT_KEY);
  seenChatView = undefined;
  applyChatViewToNewChat();
  const mode = settledAccountMode();
  if (mode) store().patch(CHAT_SETTINGS_DRAFT_KEY, { encryptionMode: orvaneModeToEncryptionMode(mode) });
  // The last session may have left its text here, and have ended before this choice was saved.
  else if (!isAccountRead() && encryptionMode === 'preview') store().patch(CHAT_SETTINGS_DRAFT_KEY, { encryptionMode });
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
    if (sources.every((source, index) => source === hydratedFrom[index])) return;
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
  // The chat screen mounts with each sign-in, and another device may have changed the account's mode since the last.
  store().forgetWeakerModes();
  followAccountMode();
  enterOpenChat();
  return () => stops.forEach((stop) => stop());
}
