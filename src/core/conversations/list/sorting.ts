import { getConversationTimestamp, getMultiDialogTimestamp } from '@/core/conversations/activityTime';
import { isChatFolder } from '@/core/conversations/folderIds';
import type { ChatListSort, Conversation, ListFolder, MultiDialogEntry } from '@/core/conversations/types';
import { compareDisplayNames } from '@/core/values/compareDisplayNames';
import { isVerifiedEmptyNewConversationForMobileList } from './visibility';

type SortKeys<Item> = {
  time: (item: Item) => number;
  name: (item: Item) => string | undefined;
  compareNames?: typeof compareDisplayNames;
};

/** A sorted copy in which equal items keep their order. An unknown sort value means A to Z. */
export function sortByPreference<Item>(
  items: readonly Item[],
  sort: ChatListSort | undefined,
  { time, name, compareNames = compareDisplayNames }: SortKeys<Item>,
): Item[] {
  const direction = sort === 'date-desc' || sort === 'name-desc' ? -1 : 1;
  if (sort !== 'date-desc' && sort !== 'date-asc') {
    return [...items].sort((a, b) => direction * compareNames(name(a), name(b)));
  }
  // Parsing a date costs far more than comparing two, so each is parsed once.
  return items
    .map((item) => ({ item, at: time(item) }))
    .sort((a, b) => direction * (a.at - b.at))
    .map(({ item }) => item);
}

/** Empty new conversations lead. Here an unknown sort value means Z to A. */
export function sortConversationsByPreference(
  conversations: readonly Conversation[],
  sort: ChatListSort = 'date-desc',
): Conversation[] {
  const empty = conversations.filter(isVerifiedEmptyNewConversationForMobileList);
  const others = conversations.filter((conversation) => !isVerifiedEmptyNewConversationForMobileList(conversation));
  const order = ['date-desc', 'date-asc', 'name-asc'].includes(sort) ? sort : 'name-desc';
  return [...empty, ...sortByPreference(others, order, { time: getConversationTimestamp, name: ({ title }) => title })];
}

/** Chat folders only. Stored folders carry no dates, so a date order leaves them as they are. */
export function sortFoldersByPreference<Folder extends ListFolder>(
  folders: readonly Folder[],
  sort: ChatListSort = 'name-asc',
): Folder[] {
  return sortByPreference<Folder>(folders.filter(isChatFolder), sort, {
    time: getMultiDialogTimestamp,
    name: ({ name }) => name,
  });
}

export function sortMultiDialogs<Entry extends MultiDialogEntry>(
  entries: readonly Entry[],
  sort?: ChatListSort,
): Entry[] {
  return sortByPreference<Entry>(entries, sort, { time: getMultiDialogTimestamp, name: ({ title }) => title });
}
