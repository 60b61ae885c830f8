import { StyleSheet, View } from 'react-native';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { ContentColumn } from '@/ui/layout/ContentColumn';
import { CHAT_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { ScreenFrame } from '@/ui/layout/ScreenFrame';
import { DragChatProvider } from './drag/DragChatProvider';
import { ChatListHeader } from './screen/ChatListHeader';
import { ChatListPillNav } from './screen/ChatListPillNav';
import { ChatListSearchBarPlaceholder } from './screen/ChatListSearchBarPlaceholder';
import { ChatListSheets } from './screen/ChatListSheets';
import { ChatsTab } from './tabs/ChatsTab';
import { FoldersTab } from './tabs/FoldersTab';
import { RecentsTab } from './tabs/RecentsTab';
import { useChatListController, type ChatListController } from './useChatListController';

export function ChatListScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const controller = useChatListController();
  const { activeTab, loadError, refetch } = controller;
  const header = (
    <ChatListHeader
      activeTab={activeTab}
      onRefresh={refetch}
      onOpenFilter={() => controller.setFilterSheetOpen(true)}
    />
  );

  return (
    <ScreenFrame header={header} scroll={false} maxContentWidth={CHAT_CONTENT_MAX_WIDTH} contentStyle={styles.content}>
      <ContentColumn style={styles.top}>
        <ChatListSearchBarPlaceholder busy={controller.actionLoading} />
        {/* It floats over the search bar: pushing the list down would move every row under the finger. */}
        <View style={[styles.actionError, { backgroundColor: colors.backgroundAlt }]}>
          <InlineError message={controller.actionError} />
        </View>
        <InlineError
          message={loadError && failureText(loadError, t('common.chatList.errors.generic'))}
          onRetry={refetch}
          style={styles.error}
        />
      </ContentColumn>
      {/* The pill comes before the rows, so that the keyboard reaches it without passing thousands of them. */}
      <ChatListPillNav activeTab={activeTab} onTabChange={controller.setActiveTab} />
      <ActiveTab key={activeTab} controller={controller} />
      <ChatListSheets controller={controller} />
    </ScreenFrame>
  );
}

function ActiveTab({ controller }: { controller: ChatListController }) {
  if (!useShownTogether(!controller.isLoading, controller.isComplete)) return <Spinner fill />;
  if (controller.activeTab === 'recents') return <RecentsTab controller={controller} />;
  if (controller.activeTab === 'chats') return <ChatsTab controller={controller} />;
  return (
    <DragChatProvider onMoveToFolder={controller.moveChatToFolder}>
      <FoldersTab controller={controller} />
    </DragChatProvider>
  );
}

const styles = StyleSheet.create({
  content: { padding: 0, gap: 0 },
  top: { gap: spacing.sm, paddingBottom: spacing.sm },
  error: { marginHorizontal: spacing.lg },
  actionError: {
    position: 'absolute',
    zIndex: 1,
    top: 0,
    left: spacing.lg,
    right: spacing.lg,
    borderRadius: radius.md,
  },
});
