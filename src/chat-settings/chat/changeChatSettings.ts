/*
 * What the cards and switches of the chat settings sheet do. Each change is in the store before its save
 * starts and stays there when the save fails; the failure is logged and passed on, for the view to show.
 */
import { persistAccountChatView, persistAccountOrvaneMode } from '@/api/settings/accountSettings';
import { whileSavingPrivacyMode } from '@/api/settings/unsavedPrivacyMode';
import { defaultChatSettings } from '@/core/chat-settings/chatSettings';
import type { ChatPluginSelection, ChatView, EncryptionMode } from '@/core/settings/types';
import { logWarning } from '@/platform/log';
import { persistHeldPlugins, replaceOwnPrivacyMode } from '@/state/chat-settings/persistChatSettings';
import { useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { followAccount } from '@/state/chat-settings/watchOpenChatSettings';

const store = () => useChatSettingsStore.getState();

function logged(save: Promise<void>, tag: string, warning: string): Promise<void> {
  save.catch((error: unknown) => logWarning(tag, warning, error));
  return save;
}

export function changeChatView(settingsKey: string, chatView: ChatView): Promise<void> {
  store().patch(settingsKey, { chatView });
  return logged(persistAccountChatView(chatView), 'ChatViewPickerView', 'Failed to persist account simplifiedChatView');
}

/** The mode is the whole account's. Other chats follow it, and what this one shows changes at once. */
export function changeEncryptionMode(settingsKey: string, encryptionMode: EncryptionMode): Promise<void> {
  const saves = [persistAccountOrvaneMode(encryptionMode), replaceOwnPrivacyMode(settingsKey, encryptionMode)];
  // Until the chat's own mode is replaced too, it would undo the choice.
  const save = whileSavingPrivacyMode(encryptionMode, Promise.all(saves)).then(() => undefined);
  followAccount();
  store().patch(settingsKey, { encryptionMode });
  return logged(save, 'EncryptionView', 'Failed to persist account orvaneMode');
}

/** Choosing "auto" takes the ticks away. */
export function changePlugins(settingsKey: string, change: Partial<ChatPluginSelection>): Promise<void> {
  const isAuto = change.selectionMode === 'auto';
  store().patch(settingsKey, { plugins: isAuto ? defaultChatSettings().plugins : change });
  return logged(persistHeldPlugins(settingsKey), 'PluginsView', 'Failed to persist plugin settings');
}

/** Resets this chat's knowledge toggles and plugins. The privacy mode stays: it is the whole account's. */
export async function restoreHubDefaults(settingsKey: string): Promise<void> {
  const { knowledgeContext, plugins } = defaultChatSettings();
  store().patch(settingsKey, { knowledgeContext, plugins });
  await logged(persistHeldPlugins(settingsKey), 'ChatSettingsHubView', 'Failed to clear the stored plugins');
}
