/*
 * Stores a chat's settings on its conversation.
 *
 * The store is hydrated from the cached conversation again and again, so whatever was sent goes into that
 * record too; else the next hydration (a send causes one) would bring the old value back. The writes of one
 * conversation go out one after another, so that the last choice is the one that stays. A failure rejects
 * and rolls nothing back: the chat runs with the choice until the conversation is read again, and with the plugins
 * until another device changes them (`chosenPlugins`).
 */
import { queryClient } from '@/api/queryClient';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { conversationQuery } from '@/api/sharedQueries';
import { whileSavingPlugins } from '@/api/storage/chosenPlugins';
import { fetchRawDialogForWrite, patchConversation, putRawDialog } from '@/api/storage/conversations';
import { queueDialogWrite } from '@/api/storage/conversationWrites';
import { patchCachedConversation } from '@/api/storage/patchCachedConversation';
import {
  asCachedFields,
  buildConversationSettingsPatch,
  buildNewConversationPatch,
  type ConversationPatchOptions,
  type ConversationSettingsFields,
} from '@/core/chat-settings/conversationFields';
import { isPersistableConversationId } from '@/core/chat-settings/settingsKey';
import { encryptionModeToOrvaneMode, resolveEncryptionModeForHydrate } from '@/core/settings/chatModes';
import type { ChatAiSettings, ChatPluginSelection, ChatSettings, EncryptionMode } from '@/core/settings/types';
import { asRecord } from '@/core/values/narrow';
import { useChatSettingsStore } from './useChatSettingsStore';

function cacheFields(conversationId: string, fields: ConversationSettingsFields): void {
  patchCachedConversation(conversationId, asCachedFields(fields));
}

async function saveFields(
  conversationId: string,
  fields: ConversationSettingsFields,
  pluginSelection: ChatPluginSelection,
): Promise<void> {
  const { plugins, ...others } = fields;
  const save = patchConversation(conversationId, fields);
  if (plugins) patchCachedConversation(conversationId, { plugins, pluginSelection });
  await (plugins ? whileSavingPlugins(conversationId, pluginSelection, save) : save);
  cacheFields(conversationId, others);
}

/** Sends the folder and the plugin choice. Does nothing for the new chat. */
export async function persistConversationChatSettings(
  key: string,
  settings: ChatSettings,
  options?: ConversationPatchOptions,
): Promise<void> {
  const fields = buildConversationSettingsPatch(settings, options);
  if (!isPersistableConversationId(key) || Object.keys(fields).length === 0) return;
  await saveFields(key, fields, settings.plugins);
}

/** Sends what the store holds now, but not the folder: another device may have moved the chat. */
export function persistHeldPlugins(key: string): Promise<void> {
  return persistConversationChatSettings(key, useChatSettingsStore.getState().get(key), { pluginsOnly: true });
}

/** Stores one model option, then hands it to the store, also when the portal refused it. */
export async function applyChatAiField<Field extends keyof ChatAiSettings>(
  key: string,
  field: Field,
  value: NonNullable<ChatAiSettings[Field]>,
): Promise<void> {
  const ai: ChatAiSettings = { [field]: value };
  try {
    if (isPersistableConversationId(key)) await patchConversation(key, ai);
  } finally {
    cacheFields(key, ai);
    useChatSettingsStore.getState().patch(key, { ai });
  }
}

/** A conversation's own privacy mode wins over the account's, and would undo what the user has just chosen in its sheet. */
export async function replaceOwnPrivacyMode(key: string, encryptionMode: EncryptionMode): Promise<void> {
  if (!isPersistableConversationId(key)) return;
  const sessionEnded = sessionSignal();
  const { metadata } = await queryClient.ensureQueryData(conversationQuery(key));
  if (!metadata?.encryptionMode && !metadata?.orvaneMode) return;
  const ownMode = { encryptionMode, orvaneMode: encryptionModeToOrvaneMode(encryptionMode) };
  const isStoredIn = (stored: unknown) =>
    stored !== undefined && resolveEncryptionModeForHydrate(stored) === encryptionMode;

  patchCachedConversation(key, { metadata: { ...metadata, ...ownMode } });
  const answer = asRecord(await patchConversation(key, { metadata: ownMode }).catch(() => undefined));
  requireSession(sessionEnded);
  if (!isStoredIn(answer?.metadata)) {
    // The PATCH failed or was ignored, so the whole document goes, which can undo another device's change.
    await queueDialogWrite(key, async () => {
      const stored = await fetchRawDialogForWrite(key);
      if (isStoredIn(stored.metadata)) return;
      await putRawDialog(key, { ...stored, metadata: { ...asRecord(stored.metadata), ...ownMode } });
    });
  }
  // A read that began meanwhile may have brought the old mode back.
  await queryClient.invalidateQueries(conversationQuery(key));
}

/** Stores what `promoteDraftToConversation` returned: folder, plugins and the model options that are set. */
export async function flushDraftSettingsToConversation(conversationId: string, settings: ChatSettings): Promise<void> {
  if (!isPersistableConversationId(conversationId)) return;
  const fields = buildNewConversationPatch(settings);
  // The fields are cached before the save too: a reused parked draft may be in the cache without them.
  cacheFields(conversationId, fields);
  await saveFields(conversationId, fields, settings.plugins);
}
