/** The unsent text of each chat, kept on the device. Mentions and files survive only in parked drafts. */
import { createSerialQueue } from '@/api/serialQueue';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import {
  clearChatInputDraftFromAdapter,
  loadChatInputDraftFromAdapter,
  saveChatInputDraftToAdapter,
  type DraftStorageAdapter,
} from '@/core/drafts/chatInputDraft';
import { createMentionInputValueFromText } from '@/core/mentions/mentionInputValue';
import { deviceKeyPrefixes, type DeviceKey } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';

/** @alias */
export const COMPOSER_DRAFT_NEW_CHAT_KEY = CHAT_SETTINGS_DRAFT_KEY;
const COMPOSER_DRAFT_KEY_PREFIX = deviceKeyPrefixes.composerDraft;

const deviceStore: DraftStorageAdapter<DeviceKey> = {
  getItem: (key) => keyValueStore.get(key),
  setItem: (key, text) => keyValueStore.set(key, text),
  removeItem: (key) => keyValueStore.remove(key),
};

// Few callers wait for a write, yet a read must find what was saved or cleared before it.
const queue = createSerialQueue();

export function getComposerDraftStorageKey(id: string): DeviceKey {
  return `${COMPOSER_DRAFT_KEY_PREFIX}${id}`;
}

export function isMeaningfulComposerDraft(text: string): boolean {
  return text.trim() !== '';
}

async function read(id: string, adapter: typeof deviceStore): Promise<string> {
  return (await loadChatInputDraftFromAdapter(getComposerDraftStorageKey(id), adapter))?.plainText ?? '';
}

function write(id: string, text: string, adapter: typeof deviceStore): Promise<void> {
  return saveChatInputDraftToAdapter(getComposerDraftStorageKey(id), createMentionInputValueFromText(text), adapter);
}

function remove(id: string, adapter: typeof deviceStore): Promise<void> {
  return clearChatInputDraftFromAdapter(getComposerDraftStorageKey(id), adapter);
}

/** A blank text removes the entry. Rejects when the device can't store it. */
export function saveComposerDraft(id: string, text: string, adapter = deviceStore): Promise<void> {
  return queue.run(id, () => write(id, text, adapter));
}

/** Returns an empty text when nothing is stored or it can't be read. */
export function loadComposerDraft(id: string, adapter = deviceStore): Promise<string> {
  return queue.run(id, () => read(id, adapter)).catch(() => '');
}

/** Reads, changes and saves as one step. Rejects when the device can't do either. */
export function changeComposerDraft(id: string, change: (text: string) => string): Promise<void> {
  return queue.run(id, async () => write(id, change(await read(id, deviceStore)), deviceStore));
}

export function clearComposerDraft(id: string, adapter = deviceStore): Promise<void> {
  return queue.run(id, () => remove(id, adapter)).catch(() => undefined);
}

/** Clears a text that is now kept elsewhere, unless a newer one has replaced it. Outer white space is ignored. */
export function clearComposerDraftIfSame(id: string, text: string): Promise<void> {
  const clearIfSame = async () => {
    if ((await read(id, deviceStore)).trim() === text.trim()) await remove(id, deviceStore);
  };
  return queue.run(id, clearIfSame).catch(() => undefined);
}
