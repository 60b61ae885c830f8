/*
 * Fills a portal with its built-in accounts and their starting data. seedPortal saves each absent
 * account, opens its data and hands it to the function for that user, chosen by email. Those
 * functions write the settings first and stop there unless chats are wanted. Chats start as
 * sketches, pass through buildConversation and are then saved. Media and workspace documents come
 * last, because seeded shares look up chats that must already be saved.
 */
import type { Accounts } from '../auth/Accounts.ts';
import { seedMedia } from '../media/seedMedia.ts';
import type { AccountData } from '../storage/AccountData.ts';
import { BUILT_IN_ACCOUNTS, DEMO, SECOND_USER } from './accounts.ts';
import { buildConversation } from './buildConversation.ts';
import { everydayChats, hiddenChats, secondUserChats } from './everydayChats.ts';
import { DAY, DEMO_CHATS, DEMO_FOLDERS, minutesAgoIso, seedId } from './ids.ts';
import { lisbonChat } from './lisbonChat.ts';
import { posterChat } from './posterChat.ts';
import { seedWorkspace } from './seedWorkspace.ts';
import { showcaseChats } from './showcaseChats.ts';

function chatFolder(id: string, name: string) {
  return { id, name, type: 'chat', share: 'private', show: true };
}

const COMMON_SETTINGS = { defaultModel: 'auto', orvaneMode: 'auto', simplifiedChatView: true };

function seedDemoUser(data: AccountData, withChats: boolean): void {
  // Pins refer to chats by id, so without chats the list stays empty and no pin points at nothing.
  const pinned = withChats ? [DEMO_CHATS.tools, DEMO_CHATS.files] : [];
  data.settings = {
    ...COMMON_SETTINGS,
    darkMode: 'auto',
    preferredLanguage: 'en',
    restoreLastConversationOnReload: true,
    timezone: 'Europe/Berlin',
    orvaneLanguages: ['en', 'de'],
    primingData: [
      { id: seedId(2, 6), enabled: true, userInput: 'Keep your answers short.', assistantResponse: 'I will.' },
      { id: seedId(2, 7), enabled: false, userInput: 'Use British spelling.', assistantResponse: 'Certainly.' },
    ],
    dialogFolders: [
      chatFolder(DEMO_FOLDERS.work, 'Work'),
      chatFolder(DEMO_FOLDERS.travel, 'Travel'),
      chatFolder(DEMO_FOLDERS.private, 'Private'),
      chatFolder(DEMO_FOLDERS.reading, 'Reading list'),
    ],
    pinnedItems: pinned.map((id, order) => ({ id, type: 'conversation', order, pinnedAt: minutesAgoIso(DAY) })),
  };
  if (!withChats) return;
  // Ids follow the position in the joined list, so a chat inserted in the middle shifts the ids of
  // those behind it. The spread comes second, so an id in the sketch itself would win.
  const plain = [...everydayChats, ...hiddenChats].map((chat, index) => ({ id: seedId(4, index + 1), ...chat }));
  for (const sketch of [lisbonChat, posterChat, ...showcaseChats(), ...plain])
    data.saveConversation(buildConversation(sketch));
  seedMedia(data);
  seedWorkspace(data);
}

function seedSecondUser(data: AccountData, withChats: boolean): void {
  data.settings = {
    ...COMMON_SETTINGS,
    darkMode: 'dark',
    preferredLanguage: 'de',
    dialogFolders: [chatFolder(seedId(2, 5), 'Studium')],
  };
  if (!withChats) return;
  for (const [index, chat] of secondUserChats.entries()) {
    // Group 5 keeps these ids apart from the demo user's plain chats, which are numbered in group
    // 4.
    data.saveConversation(buildConversation({ id: seedId(5, index + 1), ...chat }));
  }
}

/** Adds the built-in accounts that are missing. Stored settings and chats are never written over. */
export function seedPortal(accounts: Accounts, seed: 'demo' | 'empty'): void {
  for (const account of BUILT_IN_ACCOUNTS.filter(({ id }) => !accounts.get(id))) {
    const data = accounts.dataOf(accounts.save(account));
    // An account can be absent while its data still exists. One settings record is enough to skip
    // both settings and chats.
    if (data.records.settings.all().length > 0) continue;
    if (account.email === DEMO.email) seedDemoUser(data, seed === 'demo');
    if (account.email === SECOND_USER.email) seedSecondUser(data, seed === 'demo');
  }
}
