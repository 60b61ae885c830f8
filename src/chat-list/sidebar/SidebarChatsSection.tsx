import { useDrawerStatus } from 'expo-router/drawer';
import { useState, type ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import { ConversationSheets } from '@/chat-list/menu/ConversationSheets';
import { useConversationSheetActions } from '@/chat-list/useConversationSheetActions';
import { isConversationPinned } from '@/core/conversations/list/pins';
import { SIDEBAR_BATCH_SIZE, sliceSidebarConversations } from '@/core/conversations/list/sidebarBatches';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useAppStore } from '@/state/useAppStore';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { AppText } from '@/ui/text/AppText';
import { useAction } from '@/ui/useAction';
import { SidebarChatRow } from './SidebarChatRow';
import { SidebarChatsHeader } from './SidebarChatsHeader';
import { useSidebarBatches } from './useSidebarBatches';
import { useSidebarConversations } from './useSidebarConversations';

type Props = {
  /** The section shows the error when a callback rejects. */
  onSelectConversation: (id: string) => Promise<void>;
  onSeeMore: () => void;
  /** Scrolls with the chats, as their heading then does. */
  above?: ReactElement;
};

export function SidebarChatsSection({ onSelectConversation, onSeeMore, above }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const activeId = useAppStore((store) => store.activeConversationId);
  const { conversations, pinnedItems, isLoading, loadError, reload } = useSidebarConversations(activeId);
  const { visibleCount, listHandlers } = useSidebarBatches(conversations.length);
  const actions = useConversationSheetActions({ conversations, pinnedItems, includeMove: false });
  // The chat that was tapped last counts, also while the text of the one being left is still saved.
  const opening = useAction(onSelectConversation, 'common.chatList.errors.generic', {
    overlaps: true,
    mayFailUnseen: true,
  });
  const genericError = t('common.chatList.errors.generic');

  // Only the moment of closing clears the error: a permanent sidebar counts as closed all the time.
  const drawerStatus = useDrawerStatus();
  const [lastDrawerStatus, setLastDrawerStatus] = useState(drawerStatus);
  if (drawerStatus !== lastDrawerStatus) {
    setLastDrawerStatus(drawerStatus);
    if (drawerStatus === 'closed') {
      actions.clearActionError();
      opening.clearError();
    }
  }

  const heading = (
    <>
      <SidebarChatsHeader busy={actions.actionLoading} onSeeMore={onSeeMore} />
      <InlineError message={loadError && failureText(loadError, genericError)} onRetry={reload} style={styles.error} />
      {isLoading && <Spinner style={styles.notice} />}
    </>
  );

  return (
    <>
      {!above && heading}
      <FlatList
        testID="sidebar-chats"
        data={sliceSidebarConversations(conversations, visibleCount)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <SidebarChatRow
            conversation={item}
            isActive={item.id === activeId}
            isPinned={isConversationPinned(item.id, pinnedItems)}
            actions={actions.getMenuActions(item.id)}
            onOpen={opening.run}
            onMenuAction={actions.handleMenuAction}
          />
        )}
        ListEmptyComponent={
          loadError || isLoading ? undefined : (
            <AppText color={colors.textMuted} style={styles.notice}>
              {t('common.mobileNav.noChats')}
            </AppText>
          )
        }
        ListHeaderComponent={
          above && (
            <>
              {above}
              {heading}
            </>
          )
        }
        ListHeaderComponentStyle={styles.fullWidth}
        {...listHandlers}
        scrollEventThrottle={16}
        // With fewer, the list could keep an early batch back until the browser is idle. With all, every row that was
        // ever shown would stay and slow the app down.
        initialNumToRender={15 * SIDEBAR_BATCH_SIZE}
        maxToRenderPerBatch={SIDEBAR_BATCH_SIZE}
        removeClippedSubviews={false}
        nestedScrollEnabled
        // A tap on an iPhone's status bar would scroll the chat behind the open drawer to its first message. While this
        // list asks for the tap too, neither scrolls.
        scrollsToTop={drawerStatus === 'open'}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.rows}
      />
      {/* Above the rows it would push them away under the finger. */}
      <InlineError message={actions.actionError ?? opening.error} style={styles.error} />
      <ConversationSheets actions={actions} />
    </>
  );
}

const styles = StyleSheet.create({
  error: { marginHorizontal: spacing.md, marginVertical: spacing.xs },
  fullWidth: { marginHorizontal: -spacing.md },
  notice: { padding: spacing.md },
  rows: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs },
});
