/*
 * The device's copy of each chat's composer, which is the one that counts: the composer is saved into it
 * (`openDraft.ts`), and the portal's drafts are made of it (`parkedDrafts.ts`).
 *
 * The text has an entry of its own. A second one holds the files, the mentions and the portal's versions that the
 * content includes. The text is written first: an app that ends between the two finds a text whose version it doesn't
 * know, and keeps both.
 *
 * `COMPOSER_DRAFT_NEW_CHAT_KEY` is the new chat of this browser tab. Each open tab has one of its own, and what a closed
 * tab has left shows in the next new chat that is opened.
 */
import { createListeners } from '@/api/listeners';
import { createSerialQueue } from '@/api/serialQueue';
import { onAccountChange } from '@/api/session/sessionCleanup';
import { perSession } from '@/api/session/sessionSignal';
import { CHAT_SETTINGS_DRAFT_KEY } from '@/core/chat-settings/settingsKey';
import { loadChatInputDraftFromAdapter, saveChatInputDraftToAdapter } from '@/core/drafts/chatInputDraft';
import { fileContentsFromDraftPayload } from '@/core/drafts/draftFiles';
import { buildDraftPayload, filledFields } from '@/core/drafts/draftPayload';
import { EMPTY_DRAFT, isInUse, type DeviceDraft } from '@/core/drafts/newestDraft';
import type { UnfinishedEdit } from '@/core/drafts/types';
import { readStoredMentions } from '@/core/mentions/composerMentions';
import { createMentionInputValueFromText } from '@/core/mentions/mentionInputValue';
import { asList, asRecord, asText } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { deviceKeyPrefixes, type DeviceKey } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { loadParkedNewChatDraftId, saveParkedNewChatDraftId } from './parkedNewChatDraftId';

/** @alias */
export const COMPOSER_DRAFT_NEW_CHAT_KEY = CHAT_SETTINGS_DRAFT_KEY;
const COMPOSER_DRAFT_KEY_PREFIX = deviceKeyPrefixes.composerDraft;

const textStore = {
  getItem: (key: DeviceKey) => keyValueStore.get(key),
  setItem: (key: DeviceKey, text: string) => keyValueStore.set(key, text),
  removeItem: (key: DeviceKey) => keyValueStore.remove(key),
};

export function getComposerDraftStorageKey(id: string): DeviceKey {
  return `${COMPOSER_DRAFT_KEY_PREFIX}${id}`;
}

const originKey = (id: string): DeviceKey => `${deviceKeyPrefixes.composerDraftOrigin}${id}`;

const texts = (value: unknown) => asList(value).filter((item) => typeof item === 'string');

function readEdit(value: unknown): UnfinishedEdit | undefined {
  const { nodeId, text, tab } = asRecord(value) ?? {};
  return typeof nodeId === 'string' && typeof text === 'string' ? { nodeId, text, tab: asText(tab) } : undefined;
}

async function readEntries(id: string): Promise<DeviceDraft> {
  const input = await loadChatInputDraftFromAdapter(getComposerDraftStorageKey(id), textStore);
  const origin = asRecord(parseJson((await keyValueStore.get(originKey(id))) ?? ''));
  return {
    text: input?.plainText ?? '',
    mentions: readStoredMentions(origin?.mentions),
    fileContents: fileContentsFromDraftPayload(origin),
    pendingUploadFileNames: texts(origin?.pendingUploadFileNames),
    versions: texts(origin?.versions),
    parked: asText(origin?.parked),
    sentAs: asText(origin?.sentAs),
    parkedIn: (id === COMPOSER_DRAFT_NEW_CHAT_KEY && (await loadParkedNewChatDraftId())) || asText(origin?.parkedIn),
    edit: readEdit(origin?.edit),
  };
}

async function writeEntries(id: string, { text, fileContents, parkedIn, ...others }: DeviceDraft): Promise<void> {
  const hasOwnKey = id === COMPOSER_DRAFT_NEW_CHAT_KEY;
  const { file_contents } = buildDraftPayload({ fileContents });
  const origin = filledFields({ ...others, file_contents, parkedIn: hasOwnKey ? undefined : parkedIn });
  await saveChatInputDraftToAdapter(getComposerDraftStorageKey(id), createMentionInputValueFromText(text), textStore);
  const isEmpty = Object.keys(origin).length === 0;
  await (isEmpty ? keyValueStore.remove(originKey(id)) : keyValueStore.set(originKey(id), JSON.stringify(origin)));
  if (hasOwnKey) await saveParkedNewChatDraftId(parkedIn);
}

const newChats = Array.from({ length: browserTabs.most }, (_, index) => `${COMPOSER_DRAFT_NEW_CHAT_KEY}.${index + 1}`);
let ownNewChat = newChats[0]!;

/** The new chats of the other tabs, open or closed. */
export const otherNewChats = () => newChats.filter((id) => id !== ownNewChat);

/** The first tab's new chat is stored under the plain key, as a phone's only one is. */
function storedAs(id: string): string {
  const entry = id === COMPOSER_DRAFT_NEW_CHAT_KEY ? ownNewChat : id;
  return entry === newChats[0] ? COMPOSER_DRAFT_NEW_CHAT_KEY : entry;
}

/** A draft that the device can't store is kept in memory until the session ends. */
function createDrafts() {
  const unwritten = new Map<string, DeviceDraft>();
  return {
    read: async (id: string) => unwritten.get(id) ?? readEntries(storedAs(id)),
    write: async (id: string, draft: DeviceDraft): Promise<void> => {
      unwritten.set(id, draft);
      await writeEntries(storedAs(id), draft);
      unwritten.delete(id);
    },
    isWritten: (id: string) => !unwritten.has(id),
  };
}

const queue = createSerialQueue();
const sessionDrafts = perSession(createDrafts);

// A sign-in of another account removes all drafts, and none may be written after that.
onAccountChange(() => queue.settled(COMPOSER_DRAFT_KEY_PREFIX));

/** False while the device refuses to store the chat's draft. */
export function isDraftWritten(id: string): boolean {
  return sessionDrafts().isWritten(id);
}

/** The only access to the drafts. The tasks run one at a time, in the order in which they were requested. */
export function withDrafts<T>(task: (drafts: ReturnType<typeof createDrafts>) => Promise<T>): Promise<T> {
  const drafts = sessionDrafts();
  return queue.run(COMPOSER_DRAFT_KEY_PREFIX, () => task(drafts));
}

/**
 * Call it before a new chat opens. If this tab's new chat isn't in use, one that a closed tab has left takes its place.
 * Never fails.
 */
export function claimNewChat(): Promise<void> {
  return withDrafts(async ({ read, isWritten }) => {
    if (!isWritten(COMPOSER_DRAFT_NEW_CHAT_KEY)) return;
    const ownFirst = [ownNewChat, ...newChats];
    const drafts = await Promise.all(ownFirst.map(read));
    const inUse = ownFirst.filter((_, index) => isInUse(drafts[index]!));
    ownNewChat = (await browserTabs.claim([...inUse, ...ownFirst])) ?? newChats.at(-1)!;
  }).catch(() => undefined);
}

// The new chat that a page starts with opens without a tap on "New chat".
void claimNewChat();

/** Emits when a chat's draft goes to another chat, or is removed. What only the memory holds of it has to follow. */
export const draftMoves = createListeners<{ from: string; to?: string }>();

/** Rejects when the device can't store the text. */
export function saveComposerDraft(id: string, text: string): Promise<void> {
  return withDrafts(async ({ read, write }) => write(id, { ...(await read(id)), text }));
}

/** Returns an empty text when nothing is stored or it can't be read. */
export function loadComposerDraft(id: string): Promise<string> {
  return withDrafts(async ({ read }) => (await read(id)).text).catch(() => '');
}

/** Removes the text with its files and mentions. Never fails. */
export function clearComposerDraft(id: string): Promise<void> {
  return withDrafts(({ write }) => {
    draftMoves.emit({ from: id });
    return write(id, EMPTY_DRAFT);
  }).catch(() => undefined);
}
