import { normalizeFolderId } from '@/core/conversations/folderIds';

type Filed = { id: string; folderId?: string | null };

export function getConversationIdsInFolder(conversations: readonly Filed[], folderId: string): string[] {
  return conversations.filter((entry) => normalizeFolderId(entry.folderId) === folderId).map(({ id }) => id);
}

export function buildMoveConversationPatch(folderId: string | null): { folderId: string | null } {
  return { folderId };
}
