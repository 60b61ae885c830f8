import { memo } from 'react';
import { StyleSheet } from 'react-native';
import type { ConversationMenuAction } from '@/chat-list/menu/buildConversationMenuActions';
import { ConversationContextMenu } from '@/chat-list/menu/ConversationContextMenu';
import { ConversationRelativeTime } from '@/chat-list/menu/ConversationRelativeTime';
import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import type { Conversation } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { LabelledIcon } from '@/ui/artwork/LabelledIcon';
import { IconPinFilled } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';

type Props = {
  conversation: Conversation;
  isActive: boolean;
  isPinned: boolean;
  actions: readonly ConversationMenuAction[];
  onOpen: (id: string) => void;
  onMenuAction: (key: ConversationMenuActionKey, id: string) => void;
};

export const SidebarChatRow = memo(function SidebarChatRow(props: Props) {
  const { conversation, isActive, isPinned, actions, onOpen, onMenuAction } = props;
  const { t } = useTranslation();
  const { colors, isDark } = useTheme();
  // On the dark background the primary colour is too dim for text.
  const activeColor = isDark ? colors.primaryHover : colors.primary;
  return (
    <ConversationContextMenu
      actions={actions}
      selected={isActive}
      onPress={() => onOpen(conversation.id)}
      onMenuAction={(key) => onMenuAction(key, conversation.id)}
      rowStyle={styles.row}
    >
      <AppText
        numberOfLines={1}
        color={isActive ? activeColor : colors.text}
        style={[styles.title, isActive && styles.activeTitle]}
      >
        {conversation.title || t('navigation.chat')}
      </AppText>
      <ConversationRelativeTime conversation={conversation} />
      {isPinned && (
        <LabelledIcon
          icon={IconPinFilled}
          label={t('common.chatList.section.pinned')}
          size={14}
          color={colors.textMuted}
        />
      )}
    </ConversationContextMenu>
  );
});

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    // Else a long press in a phone's browser selects the title.
    userSelect: 'none',
  },
  title: { flex: 1 },
  activeTitle: { fontWeight: '700' },
});
