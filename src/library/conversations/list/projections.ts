import type { Conversation, ListFolder } from '@/core/conversations/types';

type StoredFolder = Omit<ListFolder, 'type' | 'share'> & { type?: string; share?: string };

const FOLDER_TYPES = ['chat', 'agent'] as const;
const FOLDER_SHARES = ['private', 'public', 'shared'] as const;

/** What a list needs of a conversation, without the weight of its message tree. */
export function mapConversationForList(conversation: Conversation) {
  return {
    id: conversation.id,
    title: conversation.title,
    folderId: conversation.folderId,
    messages: conversation.messages.map(({ role, content }) => ({ role, content })),
    messagesLoaded: conversation.messagesLoaded,
    last_modified_timestamp: conversation.last_modified_timestamp,
    last_user_activity_timestamp: conversation.last_user_activity_timestamp,
    creation_timestamp: conversation.creation_timestamp,
    metadata: conversation.metadata,
  };
}

export function mapConversationsForList(conversations: readonly Conversation[]) {
  return conversations.map(mapConversationForList);
}

/** An unknown type or share is dropped. */
export function mapFolderForList(folder: StoredFolder): ListFolder {
  return {
    id: folder.id,
    name: folder.name,
    type: FOLDER_TYPES.find((type) => type === folder.type),
    share: FOLDER_SHARES.find((share) => share === folder.share),
    show: folder.show,
    creation_timestamp: folder.creation_timestamp,
    last_modified_timestamp: folder.last_modified_timestamp,
  };
}

export function mapFoldersForList(folders: readonly StoredFolder[]): ListFolder[] {
  return folders.map(mapFolderForList);
}
