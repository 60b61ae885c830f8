import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { conversationsQuery, readConversationAfresh } from '@/api/sharedQueries';
import { deleteConversation } from '@/api/storage/conversations';
import { collectDeletableEmptyShellIds, isDeletableEmptyNewShell } from '@/core/conversations/lifecycle/emptyShells';
import type { Conversation } from '@/core/conversations/types';
import { composerHasDraftContent } from '@/core/drafts/draftContent';
import { EMPTY_DRAFT, type DeviceDraft } from '@/core/drafts/newestDraft';
import { logWarning } from '@/platform/log';
import { COMPOSER_DRAFT_NEW_CHAT_KEY, withDrafts } from '@/state/drafts/composerDrafts';
import { moveDraft } from '@/state/drafts/openDraft';
import { useAppStore } from '@/state/useAppStore';

/** The cached copy may be old: somebody can have written in the conversation on another device. */
async function deleteIfStillEmpty(id: string, row: Conversation | undefined): Promise<void> {
  const stored = await readConversationAfresh(id).catch(() => null);
  const wasReopened = useAppStore.getState().activeConversationId === id;
  if (wasReopened || !isDeletableEmptyNewShell(row, stored)) {
    // The shell's row was removed already, and the refetch brings it back.
    return queryClient.invalidateQueries({ queryKey: queryKeys.conversations });
  }
  await deleteConversation(id);
  queryClient.removeQueries({ queryKey: queryKeys.conversation(id) });
}

/** The empty conversations that earlier new chats left behind. One that holds an unsent text is not among them. */
export async function findDiscardableShells(activeConversationId: string | null): Promise<string[]> {
  const ids = collectDeletableEmptyShellIds({
    indexRows: queryClient.getQueryData(conversationsQuery.queryKey) ?? [],
    activeConversationId,
    getCachedDetail: (id) => queryClient.getQueryData<Conversation>(queryKeys.conversation(id)),
  });
  if (activeConversationId && ids.includes(activeConversationId)) {
    const hasRoom = (draft: DeviceDraft, target: DeviceDraft) =>
      composerHasDraftContent(draft) && !composerHasDraftContent(target);
    await moveDraft({ from: activeConversationId, to: COMPOSER_DRAFT_NEW_CHAT_KEY }, hasRoom);
  }
  const drafts = await withDrafts(({ read }) => Promise.all(ids.map(read)));
  return ids.filter((_, index) => !composerHasDraftContent(drafts[index] ?? EMPTY_DRAFT));
}

/** Removes the rows at once, and deletes the conversations in the background. */
export function discardEmptyShells(ids: string[]): void {
  if (ids.length === 0) return;
  const rows = queryClient.getQueryData(conversationsQuery.queryKey);
  queryClient.setQueryData(conversationsQuery.queryKey, (cached) => cached?.filter(({ id }) => !ids.includes(id)));
  for (const id of ids) {
    const row = rows?.find((candidate) => candidate.id === id);
    deleteIfStillEmpty(id, row).catch((error) =>
      logWarning('openNewChat', `failed to delete empty shell ${id}`, error),
    );
  }
}
