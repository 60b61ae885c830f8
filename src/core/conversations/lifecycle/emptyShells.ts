import { isVerifiedEmptyNewConversationForMobileList } from '@/core/conversations/list/visibility';
import type { Conversation } from '@/core/conversations/types';
import { isDraftConversation } from './persistence';

type MaybeConversation = Partial<Conversation> | null | undefined;

/** An index row never has messages, so only the whole record can show that a conversation is empty. */
export function isDeletableEmptyNewShell(indexRow: MaybeConversation, detail: MaybeConversation): boolean {
  if (!Array.isArray(detail?.messages) || isDraftConversation(detail)) return false;
  const title = detail.title || indexRow?.title || '';
  return isVerifiedEmptyNewConversationForMobileList({ title, messages: detail.messages });
}

export function collectDeletableEmptyShellIds(input: {
  indexRows: readonly Partial<Conversation>[];
  activeConversationId?: string | null;
  getCachedDetail: (id: string) => MaybeConversation;
}): string[] {
  const { indexRows, activeConversationId, getCachedDetail } = input;
  const ids = new Set<string>();
  const judge = (id: string | null | undefined, row: MaybeConversation) => {
    if (id && isDeletableEmptyNewShell(row, getCachedDetail(id))) ids.add(id);
  };

  for (const row of indexRows) judge(row.id, row);
  // The index may not list a new shell yet.
  const activeRow = indexRows.find((row) => row.id === activeConversationId);
  judge(activeConversationId, activeRow);
  return [...ids];
}
