/*
 * Stores a chat's settings on its conversation.
 *
 * The store is hydrated from the cached conversation again and again, so whatever was sent goes into that
 * record too; else the next hydration (a send causes one) would bring the old value back. The writes of one
 * conversation go out one after another, so that the last choice is the one that stays. A failure rejects
 * and rolls nothing back: the chat runs with the choice until the conversation is read again.
 */
import { inTime } from '@/api/client/inTime';
import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { createSerialQueue } from '@/api/serialQueue';
import { watchSession } from '@/api/session/tokenStore';
import { patchConversation } from '@/api/storage/conversations';
import {
  asCachedFields,
  buildConversationSettingsPatch,
  buildNewConversationPatch,
  type ConversationPatchOptions,
  type ConversationSettingsFields,
} from '@/core/chat-settings/conversationFields';
import { isPersistableConversationId } from '@/core/chat-settings/settingsKey';
import type { Conversation } from '@/core/conversations/types';
import type { ChatAiSettings, ChatSettings } from '@/core/settings/types';
import { useChatSettingsStore } from './useChatSettingsStore';

const writes = createSerialQueue();

function sendFields(conversationId: string, fields: ConversationSettingsFields): Promise<unknown> {
  const isSameSession = watchSession();
  return writes.run(conversationId, () => {
    if (!isSameSession()) throw new Error('The session ended before the change was saved.');
    return inTime((signal) => patchConversation(conversationId, fields, signal));
  });
}

function cacheFields(conversationId: string, fields: ConversationSettingsFields): void {
  const queryKey = queryKeys.conversation(conversationId);
  const isBeingRead = () => queryClient.isFetching({ queryKey }) > 0;
  const write = () =>
    queryClient.setQueryData<Conversation>(queryKey, (record) => record && { ...record, ...asCachedFields(fields) });

  write();
  if (!isBeingRead()) return;
  // That read may have been answered before the change was stored.
  const unsubscribe = queryClient.getQueryCache().subscribe(() => {
    if (isBeingRead()) return;
    unsubscribe();
    write();
  });
}

/** The plugin list of each conversation that was sent last and isn't answered yet. */
const latestPluginLists = new Map<string, string[]>();

/** Sends the folder and the plugin choice. Does nothing for the new chat. */
export async function persistConversationChatSettings(
  key: string,
  settings: ChatSettings,
  options?: ConversationPatchOptions,
): Promise<void> {
  const fields = buildConversationSettingsPatch(settings, options);
  if (!isPersistableConversationId(key) || Object.keys(fields).length === 0) return;

  const { plugins } = fields;
  if (plugins) latestPluginLists.set(key, plugins);
  try {
    await sendFields(key, fields);
  } finally {
    // An outdated list would untick the plugins that were ticked while it was on its way.
    if (plugins && latestPluginLists.get(key) === plugins) {
      latestPluginLists.delete(key);
      cacheFields(key, { plugins });
    }
  }
}

/** Sends what the store holds now. Until the conversation is loaded its folder is unknown, and is left alone. */
export function persistHeldChatSettings(key: string): Promise<void> {
  const isLoaded = queryClient.getQueryData(queryKeys.conversation(key)) !== undefined;
  return persistConversationChatSettings(key, useChatSettingsStore.getState().get(key), { pluginsOnly: !isLoaded });
}

/** Stores one model option, then hands it to the store, also when the portal refused it. */
export async function applyChatAiField<Field extends keyof ChatAiSettings>(
  key: string,
  field: Field,
  value: NonNullable<ChatAiSettings[Field]>,
): Promise<void> {
  const ai: ChatAiSettings = { [field]: value };
  try {
    if (isPersistableConversationId(key)) await sendFields(key, ai);
  } finally {
    cacheFields(key, ai);
    useChatSettingsStore.getState().patch(key, { ai });
  }
}

/** Stores what `promoteDraftToConversation` gave: folder, plugins and the model options that are set. */
export async function flushDraftSettingsToConversation(conversationId: string, settings: ChatSettings): Promise<void> {
  if (!isPersistableConversationId(conversationId)) return;
  const fields = buildNewConversationPatch(settings);
  // At once, too: a parked draft that is reused may be cached already, without any of them.
  cacheFields(conversationId, fields);
  await sendFields(conversationId, fields);
  cacheFields(conversationId, fields);
}
