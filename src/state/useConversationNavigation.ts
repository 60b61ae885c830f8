import { queryClient } from '@/api/queryClient';
import { queryKeys } from '@/api/queryKeys';
import { conversationQuery } from '@/api/sharedQueries';
import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { discardEmptyShells, findDiscardableShells } from '@/state/discardEmptyShells';
import { claimNewChat } from '@/state/drafts/composerDrafts';
import { followOtherTabs, persistCurrentComposerDraft, saveComposerText } from '@/state/drafts/openDraft';
import { noteChatChoice } from './chatChoice';
import { announceChat } from './chatTitle';
import { showChatScreen } from './showChatScreen';
import { useAppStore } from './useAppStore';

function showChat(): void {
  useAppStore.getState().setActiveSection('chat');
  showChatScreen();
}

async function openConversation(id: string): Promise<void> {
  if (id !== useAppStore.getState().activeConversationId) {
    await persistCurrentComposerDraft();
    useAppStore.getState().setActiveConversationId(id);
    // In this order a cached copy shows at once and is read again exactly once.
    void queryClient.invalidateQueries({ queryKey: queryKeys.conversation(id), refetchType: 'none' });
    void announceChat(id, queryClient.prefetchQuery(conversationQuery(id)));
  }
  showChat();
}

async function openNewChat(): Promise<void> {
  noteChatChoice();
  const { activeConversationId, setActiveConversationId, setPickedModelId } = useAppStore.getState();
  if (activeConversationId) await persistCurrentComposerDraft();
  else saveComposerText();
  discardEmptyShells(await findDiscardableShells(activeConversationId));
  await claimNewChat();
  // If the new chat is open already, it has to show the text that `claimNewChat` may have brought it.
  await followOtherTabs();

  // A new chat that is open already isn't entered again, and would keep its picked model. This comes first, since
  // entering the new chat may bring back the model of a message that isn't out yet.
  setPickedModelId('');
  setActiveConversationId(null);
  if (activeConversationId) announcer.announce(translate('common.mobileNav.newChat'));
  showChat();
}

const navigation = { openConversation, openNewChat, showChat, persistCurrentComposerDraft };

/** Moves between chats from anywhere. When the text being left can't be saved, it rejects and nothing changes. */
export function useConversationNavigation() {
  return navigation;
}
