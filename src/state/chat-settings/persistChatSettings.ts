/*
 * Stores a chat's settings on its conversation.
 *
 * The store is hydrated from the cached conversation again and again, so whatever was sent goes into that
 * record too; else the next hydration (a send causes one) would bring the old value back. The writes of one
 * conversation go out one after another, so that the last choice is the one that stays. A failure rejects
 * and rolls nothing back: the chat runs with the choice until the conversation is read again, and with the plugins
 * until another device changes them.
 */
import { queryClient } from '@/api/queryClient';
import { onAccountChange } from '@/api/session/sessionCleanup';
import { requireSession, sessionSignal } from '@/api/session/sessionSignal';
import { conversationQuery } from '@/api/sharedQueries';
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
import type { Conversation } from '@/core/conversations/types';
import { encryptionModeToOrvaneMode, resolveEncryptionModeForHydrate } from '@/core/settings/chatModes';
import type { ChatAiSettings, ChatSettings, EncryptionMode } from '@/core/settings/types';
import { asRecord } from '@/core/values/narrow';
import { useChatSettingsStore } from './useChatSettingsStore';

function cacheFields(conversationId: string, fields: ConversationSettingsFields): void {
  patchCachedConversation(conversationId, asCachedFields(fields));
}

/** `refusedOver` are the lists that the portal may have kept when it refused this one. */
type PluginChoice = { plugins: string[]; refusedOver?: string[] };

/** The last choice for each conversation, until the portal has it. */
const unsavedPlugins = new Map<string, PluginChoice>();
onAccountChange(() => unsavedPlugins.clear());

/**
 * Each message reads the conversation again, so a choice made here counts until the portal has it. One that the portal
 * refused gives way for good once another device has changed the stored list.
 */
export function pluginsInForce({ id, plugins }: Conversation): string[] {
  const choice = unsavedPlugins.get(id);
  if (!choice) return plugins;
  if (!choice.refusedOver || choice.refusedOver.includes(String(plugins))) return choice.plugins;
  unsavedPlugins.delete(id);
  return plugins;
}

async function saveFields(conversationId: string, fields: ConversationSettingsFields): Promise<void> {
  const before = unsavedPlugins.get(conversationId);
  const choice: PluginChoice | undefined = fields.plugins && { plugins: fields.plugins };
  if (choice) unsavedPlugins.set(conversationId, choice);
  try {
    await patchConversation(conversationId, fields);
  } catch (error) {
    const record = queryClient.getQueryData(conversationQuery(conversationId).queryKey);
    // An earlier choice may have been stored although its answer was lost.
    const earlier = before ? [String(before.plugins), ...(before.refusedOver ?? [])] : [];
    if (choice) choice.refusedOver = [String(record?.plugins ?? []), ...earlier];
    throw error;
  }
  if (unsavedPlugins.get(conversationId) === choice) unsavedPlugins.delete(conversationId);
  cacheFields(conversationId, fields);
}

/** Sends the folder and the plugin choice. Does nothing for the new chat. */
export async function persistConversationChatSettings(
  key: string,
  settings: ChatSettings,
  options?: ConversationPatchOptions,
): Promise<void> {
  const fields = buildConversationSettingsPatch(settings, options);
  if (!isPersistableConversationId(key) || Object.keys(fields).length === 0) return;
  await saveFields(key, fields);
}

/** Sends what the store holds now, but not the folder: another device may have moved the chat. */
export function persistHeldChatSettings(key: string): Promise<void> {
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
    // A portal needn't take a PATCH of it. Only then the whole document goes, which can undo another device's change.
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
  await saveFields(conversationId, fields);
}
