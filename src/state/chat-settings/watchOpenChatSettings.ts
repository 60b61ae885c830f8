/*
 * Fills the chat settings store from the cached conversation and the account settings. It listens to the cache and
 * not to React, so a send finds the privacy mode the moment its read is back, whether or not anything has rendered.
 */
import { queryClient } from '@/api/queryClient';
import { conversationQuery, settingsQuery } from '@/api/sharedQueries';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { chatViewFromSimplifiedChatView, orvaneModeToEncryptionMode } from '@/core/settings/chatModes';
import { useAppStore } from '@/state/useAppStore';
import { useChatSettingsStore } from './useChatSettingsStore';

type AccountChoices = { orvaneMode?: string | null; simplifiedChatView?: boolean };

/** The newest choices that are being saved. They stand in for the account's values, which lag behind them. */
const choicesBeingSaved: AccountChoices[] = [];
/** The account's values as the new chat last saw them. */
let seenAccount: AccountChoices = {};

const store = () => useChatSettingsStore.getState();
const openChatId = () => useAppStore.getState().activeConversationId;
const recordOf = (id: string | null) => (id ? queryClient.getQueryData(conversationQuery(id).queryKey) : undefined);

function accountChoices(): AccountChoices {
  const { orvaneMode, simplifiedChatView } = queryClient.getQueryData(settingsQuery.queryKey) ?? {};
  const stored = { orvaneMode, ...(typeof simplifiedChatView === 'boolean' && { simplifiedChatView }) };
  return choicesBeingSaved.reduce((older, newer) => ({ ...older, ...newer }), stored);
}

/** Until `save` settles, no older account value undoes `choice`. A failed save leaves the chat with its choice too. */
export async function whileSavingChoice(choice: AccountChoices, save: Promise<void>): Promise<void> {
  choicesBeingSaved.push(choice);
  await save.finally(() => {
    choicesBeingSaved.splice(choicesBeingSaved.indexOf(choice), 1);
    seenAccount = accountChoices();
  });
}

export function hydrateConversationSettings(conversationId: string): void {
  const record = recordOf(conversationId);
  const { orvaneMode, simplifiedChatView } = accountChoices();
  // Without a record hydration yields defaults, which must not replace what a new chat has just handed over.
  if (record || !store().byKey[conversationId]) store().hydrate(conversationId, record, orvaneMode, simplifiedChatView);
}

/** Each value is applied alone and only when it changes, so that it undoes none of the new chat's other choices. */
function applyAccountToNewChat(seen: AccountChoices): void {
  seenAccount = accountChoices();
  const { orvaneMode, simplifiedChatView } = seenAccount;
  if (orvaneMode && orvaneMode !== seen.orvaneMode) {
    store().patch(CHAT_SETTINGS_DRAFT_KEY, { encryptionMode: orvaneModeToEncryptionMode(orvaneMode) });
  }
  if (simplifiedChatView !== undefined && simplifiedChatView !== seen.simplifiedChatView) {
    store().patch(CHAT_SETTINGS_DRAFT_KEY, { chatView: chatViewFromSimplifiedChatView(simplifiedChatView) });
  }
}

/** Keeps the store in step with the open chat until the returned function is called. */
export function watchOpenChatSettings(): () => void {
  let hydratedFrom: unknown[] = [];

  function hydrateIfChanged(): void {
    const id = openChatId();
    const { orvaneMode, simplifiedChatView } = accountChoices();
    const sources = [id, recordOf(id), orvaneMode, simplifiedChatView];
    if (sources.every((source, index) => source === hydratedFrom[index])) return;
    hydratedFrom = sources;
    if (id) hydrateConversationSettings(id);
  }

  function enterOpenChat(): void {
    hydrateIfChanged();
    if (openChatId()) return;
    store().reset(CHAT_SETTINGS_DRAFT_KEY);
    applyAccountToNewChat({});
  }

  const stops = [
    useAppStore.subscribe((now, before) => now.activeConversationId !== before.activeConversationId && enterOpenChat()),
    queryClient.getQueryCache().subscribe((event) => {
      if (event.type !== 'updated' || event.action.type !== 'success') return;
      // The new chat follows the account also when it isn't open: its first message may still be on its way.
      applyAccountToNewChat(seenAccount);
      hydrateIfChanged();
    }),
  ];
  enterOpenChat();
  return () => stops.forEach((stop) => stop());
}
