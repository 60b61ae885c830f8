import { queryClient } from '@/api/queryClient';
import { conversationQuery, conversationsQuery, useConversation, useConversations } from '@/api/sharedQueries';
import { isPlaceholderNewConversationTitle } from '@/core/conversations/titles/placeholderTitles';
import type { Conversation } from '@/core/conversations/types';
import { translate } from '@/i18n/translate';
import { useTranslation } from '@/i18n/useTranslation';
import { announcer } from '@/platform/announcer/announcer';
import { useAppStore } from './useAppStore';

/** The index may learn the name of a new chat before the loaded copy does. */
function findTitle(id: string | null, loaded?: Conversation, index?: readonly Conversation[]): string | undefined {
  const titles = [loaded?.title, index?.find((row) => row.id === id)?.title];
  return titles.find((title) => title && !isPlaceholderNewConversationTitle(title));
}

/** The open chat's title, or "Chat" while it has none. */
export function useOpenChatTitle(): string {
  const { t } = useTranslation();
  const id = useAppStore((state) => state.activeConversationId);
  return findTitle(id, useConversation(id).data, useConversations().data) ?? t('navigation.chat');
}

/** Tells a screen reader which chat has been opened. One that no list holds has its title only once it is `read`. */
export async function announceChat(id: string, read: Promise<void>): Promise<void> {
  const readTitle = () =>
    findTitle(
      id,
      queryClient.getQueryData(conversationQuery(id).queryKey),
      queryClient.getQueryData(conversationsQuery.queryKey),
    );
  if (!readTitle()) await read;
  if (useAppStore.getState().activeConversationId === id)
    announcer.announce(readTitle() ?? translate('navigation.chat'));
}
