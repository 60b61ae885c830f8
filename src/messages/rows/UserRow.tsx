import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { readStoredMentions } from '@/core/mentions/composerMentions';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { resolveUserBubbleText } from '@/core/message-list/messageFields';
import { useTranslation } from '@/i18n/useTranslation';
import { UserMessageContextMenu } from '@/messages/actions/UserMessageContextMenu';
import { MentionChipsRow } from '@/messages/MentionChipsRow';
import { useTheme } from '@/theme/useAppTheme';
import { RowBranches } from './RowBranches';
import { RowSettingsContext } from './RowSettingsContext';
import { UserMessageBubble } from './UserMessageBubble';

export function UserRow({ row: { message, index, branches } }: { row: MessageRow }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { chatView, onEditUserMessage, onOpenMessageInfo } = useContext(RowSettingsContext);

  return (
    <View role="article" aria-label={t('common.chat.messages.fromUser')} style={styles.row}>
      <UserMessageContextMenu
        chatView={chatView}
        message={message}
        onEdit={onEditUserMessage}
        onInfo={onOpenMessageInfo && (() => onOpenMessageInfo(message, index))}
      >
        <UserMessageBubble backgroundColor={colors.primary} content={resolveUserBubbleText(message)} />
      </UserMessageContextMenu>
      <MentionChipsRow mentions={readStoredMentions(message.mentions)} size="sm" style={styles.mentions} />
      <RowBranches branches={branches} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { width: '90%', marginStart: '10%' },
  mentions: { justifyContent: 'flex-end', marginTop: 6 },
});
