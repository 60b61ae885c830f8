import { normalizeFolderId } from '@/core/conversations/folderIds';
import type { ListFolder } from '@/core/conversations/types';
import type { MentionBrowserItem, MentionHttpAdapter } from '@/core/mentions/types';
import { asText } from '@/core/values/narrow';
import { idText, recordsAt } from './answerLists';
import { groupRow } from './groupRow';
import { CONVERSATION_INDEX_PATH, extractConversationIndex, mostRecentFirst, type MentionIndexRow } from './indexRows';
import { countText, localDate } from './rowTexts';

const MAX_UNFILED_CHATS = 50;

export type ChatsNamespaceRoot = {
  conversations: MentionIndexRow[];
  folders: ListFolder[];
  items: MentionBrowserItem[];
};

/** Unlike in the chat lists, `dialogFolder` wins over `folderId`. */
export function resolveChatMentionFolderId(row: MentionIndexRow): string | null {
  const id = (row.dialogFolder ?? row.folderId)?.trim();
  return id === 'default' ? null : normalizeFolderId(id);
}

export function isEmptyMentionConversation(row: MentionIndexRow): boolean {
  const title = (row.title ?? '').trim().toLowerCase();
  return title === '' || title === 'new conversation';
}

function chatBrowserItem(row: MentionIndexRow, folderId: string | null, folderName?: string): MentionBrowserItem {
  const title = row.title || 'Untitled Chat';
  return {
    id: row.id,
    title,
    subtitle: localDate(row.last_modified_timestamp),
    icon: 'IconMessage',
    hasChildren: false,
    timestamp: row.last_modified_timestamp,
    mentionData: {
      sourceId: row.id,
      conversationId: row.id,
      conversationTitle: title,
      messageCount: row.messageCount ?? 0,
      lastModified: row.last_modified_timestamp,
      folderId,
      ...(folderName && { folderName }),
    },
  };
}

/** The folders, then the latest chats that are in none of them. */
export function buildChatsRootItems(
  conversations: readonly MentionIndexRow[],
  folders: readonly ListFolder[],
): MentionBrowserItem[] {
  const counts = new Map<string | null, number>(folders.map(({ id }) => [id, 0]));
  const unfiled: MentionIndexRow[] = [];
  for (const row of conversations.filter((candidate) => !isEmptyMentionConversation(candidate))) {
    const folderId = resolveChatMentionFolderId(row);
    const count = counts.get(folderId);
    if (count === undefined) unfiled.push(row);
    else counts.set(folderId, count + 1);
  }

  const folderRows = folders.map(({ id, name }) => {
    const childCount = counts.get(id) ?? 0;
    return groupRow({
      id,
      title: name,
      subtitle: countText(childCount, 'conversation'),
      icon: 'IconFolder',
      childCount,
    });
  });
  const latest = mostRecentFirst(unfiled).slice(0, MAX_UNFILED_CHATS);
  return [...folderRows, ...latest.map((row) => chatBrowserItem(row, null))];
}

export function buildChatsFolderItems(
  conversations: readonly MentionIndexRow[],
  folders: readonly ListFolder[],
  folderId: string,
): MentionBrowserItem[] {
  const folderName = folders.find(({ id }) => id === folderId)?.name;
  const members = conversations.filter(
    (row) => resolveChatMentionFolderId(row) === folderId && !isEmptyMentionConversation(row),
  );
  return mostRecentFirst(members).map((row) => chatBrowserItem(row, folderId, folderName));
}

/** A failed read of the settings only costs the folders. */
export async function fetchChatsNamespaceRoot(adapter: MentionHttpAdapter): Promise<ChatsNamespaceRoot> {
  const options = { __skipStorageRetry: true };
  const [index, settings] = await Promise.all([
    adapter.get(CONVERSATION_INDEX_PATH, options),
    adapter.get('/api/storage?type=settings', options).catch(() => undefined),
  ]);
  const conversations = extractConversationIndex(index.data);
  const folders = recordsAt(settings?.data, 'dialogFolders').map(({ id, name }) => ({
    id: idText(id),
    name: asText(name) ?? '',
  }));
  return { conversations, folders, items: buildChatsRootItems(conversations, folders) };
}
