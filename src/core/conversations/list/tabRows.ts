import { getConversationTimestamp, getMultiDialogTimestamp } from '@/core/conversations/activityTime';
import type { ChatFolder, ChatListSort, Conversation, MultiDialogEntry, PinnedItem } from '@/core/conversations/types';
import type { ChatsTabGroups } from './chatsTab';
import type { FoldersTabGroups } from './foldersTab';
import { resolveConversationRowIconKind } from './pins';
import type { RecentsItem } from './recentsTab';
import { sortByPreference } from './sorting';

export type RowIconKind = 'messageCircle' | 'pin' | 'multiModel' | 'none';
export type ChatsTabSection = keyof ChatsTabGroups;

export type ChatTabRow = {
  key: string;
  kind: 'chat';
  conversation: Conversation;
  iconKind: RowIconKind;
  indented: boolean;
};
export type EntryRow = ChatTabRow | { key: string; kind: 'multi-model'; multiDialog: MultiDialogEntry };
export type ChatsTabRow = EntryRow | { key: string; kind: 'section'; section: ChatsTabSection; expanded: boolean };
export type FoldersTabRow =
  | ChatTabRow
  | { key: string; kind: 'folder'; folder: ChatFolder; expanded: boolean }
  | { key: string; kind: 'unfiled-header' };

const SECTION_ORDER: readonly ChatsTabSection[] = ['pinned', 'multiModel', 'basic', 'quickChat'];

// Unlike every other name order, the mixed view's is not numeric: "Plan 10" comes before "Plan 2".
const plainCollator = new Intl.Collator();

export const chatRowKey = (conversationId: string) => `chat-${conversationId}`;

function chatRow(conversation: Conversation, iconKind: RowIconKind, indented = false): ChatTabRow {
  return { key: chatRowKey(conversation.id), kind: 'chat', conversation, iconKind, indented };
}

function multiModelRow(multiDialog: MultiDialogEntry): EntryRow {
  return { key: `multi-${multiDialog.id}`, kind: 'multi-model', multiDialog };
}

export function buildRecentsRows(items: readonly RecentsItem[], pins: readonly PinnedItem[]): EntryRow[] {
  return items.map((item) =>
    item.kind === 'conversation'
      ? chatRow(item.conversation, resolveConversationRowIconKind(item.conversation.id, pins))
      : multiModelRow(item.multiDialog),
  );
}

export function buildFoldersRows(
  { folders, unfoldered }: FoldersTabGroups,
  expandedFolderIds: ReadonlySet<string>,
  pins: readonly PinnedItem[],
): FoldersTabRow[] {
  const chatRows = (chats: Conversation[], indented: boolean) =>
    chats.map((chat) => chatRow(chat, resolveConversationRowIconKind(chat.id, pins), indented));
  return [
    ...folders.flatMap(({ folder, chats }): FoldersTabRow[] => {
      const expanded = expandedFolderIds.has(folder.id);
      return [
        { key: `folder-${folder.id}`, kind: 'folder', folder, expanded },
        ...(expanded ? chatRows(chats, true) : []),
      ];
    }),
    { key: 'unfiled-header', kind: 'unfiled-header' },
    ...chatRows(unfoldered, false),
  ];
}

function sectionRows(groups: ChatsTabGroups, section: ChatsTabSection): EntryRow[] {
  if (section === 'multiModel') return groups.multiModel.map(multiModelRow);
  return groups[section].map((chat) => chatRow(chat, section === 'pinned' ? 'pin' : 'messageCircle'));
}

export function buildByTypeRows(groups: ChatsTabGroups, collapsed: ReadonlySet<ChatsTabSection>): ChatsTabRow[] {
  return SECTION_ORDER.filter((section) => groups[section].length > 0).flatMap((section): ChatsTabRow[] => {
    const expanded = !collapsed.has(section);
    const header: ChatsTabRow = { key: `section-${section}`, kind: 'section', section, expanded };
    return expanded ? [header, ...sectionRows(groups, section)] : [header];
  });
}

/** One list in which pins don't lead. Entries that compare equal keep the order pinned, multi-model, others. */
export function buildMixedRows(groups: ChatsTabGroups, sort: ChatListSort): EntryRow[] {
  const rows = (['pinned', 'multiModel', 'basic'] as const).flatMap((section) => sectionRows(groups, section));
  return sortByPreference(rows, sort, {
    time: (row) =>
      row.kind === 'chat' ? getConversationTimestamp(row.conversation) : getMultiDialogTimestamp(row.multiDialog),
    name: (row) => (row.kind === 'chat' ? row.conversation : row.multiDialog).title,
    compareNames: (a, b) => plainCollator.compare(a ?? '', b ?? ''),
  });
}
