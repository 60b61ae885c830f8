import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { conversationQuery, conversationsQuery } from '@/api/sharedQueries';
import { deleteConversation } from '@/api/storage/conversations';
import { collectDeletableEmptyShellIds, isDeletableEmptyNewShell } from '@/core/conversations/lifecycle/emptyShells';
import type { Conversation } from '@/core/conversations/types';
import { logWarning } from '@/platform/log';
import { composerHasDraftContent } from '@/core/drafts/draftContent';
import { EMPTY_DRAFT, unparked } from '@/core/drafts/newestDraft';
import { COMPOSER_DRAFT_NEW_CHAT_KEY, draftMoves, withDrafts } from '@/state/drafts/composerDrafts';
import { useAppStore } from '@/state/useAppStore';

/** Moves the shell's draft to the new chat, unless that has one of its own. */
function takeDraftAlongToNewChat(shellId: string): Promise<void> {
  return withDrafts(async ({ read, write }) => {
    const [draft, own] = [await read(shellId), await read(COMPOSER_DRAFT_NEW_CHAT_KEY)];
    if (!composerHasDraftContent(draft) || composerHasDraftContent(own)) return;
    await write(COMPOSER_DRAFT_NEW_CHAT_KEY, { ...unparked(draft), versions: own.versions });
    await write(shellId, EMPTY_DRAFT);
    draftMoves.emit({ from: shellId, to: COMPOSER_DRAFT_NEW_CHAT_KEY });
  });
}

/** The cached copy may be old: somebody can have written in the conversation on another device. */
async function deleteIfStillEmpty(id: string, row: Conversation | undefined): Promise<void> {
  const stored = await queryClient
    .fetchQuery({ ...conversationQuery(id), staleTime: 0, retry: false })
    .catch(() => null);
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
  if (activeConversationId && ids.includes(activeConversationId)) await takeDraftAlongToNewChat(activeConversationId);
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
