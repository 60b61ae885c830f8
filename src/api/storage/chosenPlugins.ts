/*
 * How each chat's plugins were last chosen on this device.
 *
 * A conversation stores only a list, and an empty one may mean "off" or "auto". Besides, each message reads its
 * conversation again, and may find the list from before the choice: that read was faster than the save, or the portal
 * refused it. A plugin that was just switched off would then get the message. So the device keeps the choice, and every
 * read shows it until another device has changed the list.
 */
import { onAccountChange } from '@/api/session/sessionCleanup';
import { storedPluginsOf } from '@/core/chat-settings/conversationFields';
import type { Conversation } from '@/core/conversations/types';
import type { ChatPluginSelection } from '@/core/settings/types';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { readPreference, writePreference } from '@/platform/keyValueStore/devicePreferences';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

type Choice = {
  pluginSelection: ChatPluginSelection;
  /** Makes the record differ from that of an equal, earlier choice. */
  chosenAt: number;
  /** What the portal has, as far as this device knows. Another list there comes from another device. */
  storedList?: string;
};

/** The choices that the portal or the device doesn't have yet. */
const unsaved = new Map<string, Choice>();
onAccountChange(() => unsaved.clear());

const keyOf = (id: string) => `${deviceKeyPrefixes.chosenPlugins}${id}` as const;
const keep = (id: string, choice: Choice) => writePreference(keyOf(id), JSON.stringify(choice));

export function forgetChosenPlugins(id: string): void {
  unsaved.delete(id);
  void writePreference(keyOf(id), null);
}

/** Keeps the choice on the device while `save` takes it to the portal. Rejects if `save` does. */
export async function whileSavingPlugins(
  id: string,
  pluginSelection: ChatPluginSelection,
  save: Promise<unknown>,
): Promise<void> {
  const choice: Choice = { pluginSelection, chosenAt: Date.now() };
  unsaved.set(id, choice);
  const isNewest = () => unsaved.get(id) === choice;
  const isKept = keyValueStore.set(keyOf(id), JSON.stringify(choice)).then(
    () => true,
    () => false,
  );
  try {
    await save;
    if (isNewest()) await keep(id, { ...choice, storedList: String(storedPluginsOf(pluginSelection)) });
  } finally {
    // If the device has no room for it, the choice counts until the app ends.
    if ((await isKept) && isNewest()) unsaved.delete(id);
  }
}

/** Reads a conversation, and returns it with the plugins that are in force. */
export async function withChosenPlugins(id: string, read: Promise<Conversation>): Promise<Conversation> {
  const readRecord = () => readPreference(keyOf(id));
  const [recordBefore, stored] = await Promise.all([readRecord(), read]);
  const record = await readRecord();
  const choice = unsaved.get(id) ?? (parseJson(record ?? '') as Choice | undefined);
  if (!choice?.pluginSelection) return stored;

  const { pluginSelection, storedList } = choice;
  const plugins = storedPluginsOf(pluginSelection);
  const chosen = { ...stored, plugins, pluginSelection };
  const list = String(stored.plugins);
  // What was read may be older than the choice.
  if (unsaved.has(id) || record !== recordBefore || list === storedList) return chosen;
  // The portal has refused the choice, or got it after the app had been closed.
  if (storedList === undefined || list === String(plugins)) {
    void keep(id, { ...choice, storedList: list });
    return chosen;
  }
  forgetChosenPlugins(id);
  return stored;
}
