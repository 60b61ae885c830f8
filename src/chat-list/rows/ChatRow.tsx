import { memo, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ConversationMenuAction } from '@/chat-list/menu/buildConversationMenuActions';
import { ConversationContextMenu } from '@/chat-list/menu/ConversationContextMenu';
import { ConversationRelativeTime } from '@/chat-list/menu/ConversationRelativeTime';
import type { ConversationMenuActionKey } from '@/core/conversations/list/menuActionKeys';
import type { RowIconKind } from '@/core/conversations/list/tabRows';
import type { Conversation } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { fontSizes, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { LabelledIcon } from '@/ui/artwork/LabelledIcon';
import { IconColumns, IconMessageCircleFilled, IconPinFilled } from '@/ui/icons';
import type { PopupMenuOpener } from '@/ui/menu/PopupMenu';
import { AppText } from '@/ui/text/AppText';
import { ROW_ICON_SIZE, rowStyles } from './rowStyles';

type Props = {
  conversation: Conversation;
  iconKind?: RowIconKind;
  isActive?: boolean;
  indented?: boolean;
  menuActions?: readonly ConversationMenuAction[];
  /** Given by a draggable row, whose own gesture decides when a long press opens the menu. */
  menuOpener?: Ref<PopupMenuOpener>;
  onPress: () => void;
  onMenuAction: (key: ConversationMenuActionKey) => void;
};

export const ChatRow = memo(function ChatRow(props: Props) {
  const { conversation, iconKind = 'none', isActive = false, indented, menuActions = [] } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isDraft = conversation.metadata?.is_draft === true && !conversation.messages?.length;
  return (
    <ConversationContextMenu
      actions={menuActions}
      selected={isActive}
      opener={props.menuOpener}
      onPress={props.onPress}
      onMenuAction={props.onMenuAction}
      rowStyle={[rowStyles.row, indented && styles.indented]}
    >
      <RowIcon kind={iconKind} />
      <AppText
        numberOfLines={1}
        color={isActive ? colors.link : colors.text}
        style={[styles.title, isDraft && styles.draft]}
      >
        {conversation.title || t('navigation.chat')}
      </AppText>
      {isDraft && (
        <View style={[styles.badge, { borderColor: colors.borderStrong }]}>
          <AppText color={colors.textMuted} style={styles.badgeText}>
            {t('common.chatList.draftBadge')}
          </AppText>
        </View>
      )}
      <ConversationRelativeTime conversation={conversation} />
    </ConversationContextMenu>
  );
});

function RowIcon({ kind }: { kind: RowIconKind }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  if (kind === 'messageCircle') return <IconMessageCircleFilled size={ROW_ICON_SIZE} color={colors.text} />;
  if (kind === 'multiModel') return <IconColumns size={ROW_ICON_SIZE} color={colors.accent} />;
  if (kind === 'none') return null;
  const label = t('common.chatList.section.pinned');
  return <LabelledIcon icon={IconPinFilled} label={label} size={ROW_ICON_SIZE} color={colors.text} />;
}

const styles = StyleSheet.create({
  indented: { paddingLeft: 42 },
  title: { flex: 1 },
  draft: { fontStyle: 'italic', opacity: 0.75 },
  badge: { paddingHorizontal: spacing.sm, paddingVertical: 2, borderWidth: 1, borderRadius: radius.pill },
  badgeText: { fontSize: fontSizes.rowAge },
});
