/*
 * What the cards and switches of the chat settings sheet do. Each change is in the store before its save
 * starts and stays there when the save fails; the failure is logged and passed on, for the view to show.
 */
import { persistAccountChatView, persistAccountOrvaneMode } from '@/api/settings/accountSettings';
import { defaultChatSettings } from '@/core/chat-settings/chatSettings';
import { encryptionModeToOrvaneMode, simplifiedChatViewFromChatView } from '@/core/settings/chatModes';
import type { ChatPluginSelection, ChatView, EncryptionMode } from '@/core/settings/types';
import { logWarning } from '@/platform/log';
import { persistConversationChatSettings, persistHeldChatSettings } from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { whileSavingChoice } from '@/state/chat-settings/watchOpenChatSettings';

const store = () => useChatSettingsStore.getState();

function logged(save: Promise<void>, tag: string, warning: string): Promise<void> {
  save.catch((error: unknown) => logWarning(tag, warning, error));
  return save;
}

export function changeChatView(settingsKey: string, chatView: ChatView): Promise<void> {
  store().patch(settingsKey, { chatView });
  const choice = { simplifiedChatView: simplifiedChatViewFromChatView(chatView) };
  const save = whileSavingChoice(choice, persistAccountChatView(chatView));
  return logged(save, 'ChatViewPickerView', 'Failed to persist account simplifiedChatView');
}

/** Only the account's save counts: the conversation doesn't store the mode. */
export function changeEncryptionMode(settingsKey: string, encryptionMode: EncryptionMode): Promise<void> {
  store().patch(settingsKey, { encryptionMode });
  void logged(persistHeldChatSettings(settingsKey), 'EncryptionView', 'Failed to persist conversation chat settings');
  const choice = { orvaneMode: encryptionModeToOrvaneMode(encryptionMode) };
  const save = whileSavingChoice(choice, persistAccountOrvaneMode(encryptionMode));
  return logged(save, 'EncryptionView', 'Failed to persist account orvaneMode');
}

export function changePlugins(settingsKey: string, plugins: Partial<ChatPluginSelection>): Promise<void> {
  store().patch(settingsKey, { plugins });
  return logged(persistHeldChatSettings(settingsKey), 'PluginsView', 'Failed to persist plugin settings');
}

/** Resets this chat's knowledge toggles and plugins. The privacy mode stays: it is the whole account's. */
export async function restoreHubDefaults(settingsKey: string): Promise<void> {
  const held = store().get(settingsKey);
  const { knowledgeContext, plugins } = defaultChatSettings();
  store().patch(settingsKey, { knowledgeContext, plugins });

  // "auto" sends no list, and the one that is stored would turn the chat back to "manual".
  const emptyList: ChatPluginSelection = { selectionMode: 'manual', selectedIds: [] };
  const clearing = persistConversationChatSettings(settingsKey, { ...held, plugins: emptyList }, { pluginsOnly: true });
  await logged(clearing, 'ChatSettingsHubView', 'Failed to clear the stored plugins');
}
