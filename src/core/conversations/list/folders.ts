import type { ChatFolder } from '@/core/conversations/types';
import { recordsIn, trimmedText } from '@/core/values/narrow';

type LooseFolder = { id: string; name: string; type?: unknown; share?: unknown; show?: unknown };

/** Exactly the five stored fields, in their order. */
export function serializeFolderForStorage({ id, name, type, share, show }: LooseFolder): ChatFolder {
  return {
    id,
    name: name.trim(),
    type: type === 'agent' ? 'agent' : 'chat',
    share: share === 'shared' || share === 'public' ? share : 'private',
    show: show !== false,
  };
}

export function serializeDialogFoldersForStorage(folders: readonly LooseFolder[]): ChatFolder[] {
  return folders.map(serializeFolderForStorage);
}

/** Reads a stored folder list; an entry without id or name is dropped. */
export function normalizeDialogFolders(stored: unknown): ChatFolder[] {
  return recordsIn(stored).flatMap((entry) => {
    const id = trimmedText(entry.id);
    const name = trimmedText(entry.name);
    return id && name ? [serializeFolderForStorage({ ...entry, id, name })] : [];
  });
}

export function createChatFolder(name: string, id: string): ChatFolder {
  return serializeFolderForStorage({ id, name });
}

export function renameChatFolder(folders: ChatFolder[], id: string, newName: string): ChatFolder[] {
  const name = newName.trim();
  return name ? folders.map((folder) => (folder.id === id ? { ...folder, name } : folder)) : folders;
}

export function deleteChatFolder(folders: readonly ChatFolder[], id: string): ChatFolder[] {
  return folders.filter((folder) => folder.id !== id);
}

export function resolveFolderName(folderId: string | null | undefined, folders: readonly ChatFolder[]): string | null {
  return folders.find((folder) => folder.id === folderId)?.name ?? null;
}
