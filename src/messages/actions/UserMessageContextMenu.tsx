import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { buildUserMenuActions, handleUserMenuAction, type UserMenuHandlers } from '@/core/message-list/userMenu';
import type { ChatMessage } from '@/core/messages/types';
import type { ChatView } from '@/core/settings/types';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { IconCopy, IconInfoCircle, IconPencil } from '@/ui/icons';
import { PopupMenu } from '@/ui/menu/PopupMenu';
import { copyToClipboard } from './copyToClipboard';

const ICONS = { pencil: IconPencil, 'doc.on.doc': IconCopy, 'info.circle': IconInfoCircle };

/** A bubble of one line is a little lower than a touch target. */
const ROOM = { top: 2, bottom: 2 };

type Props = Omit<UserMenuHandlers, 'onCopy'> & { chatView: ChatView; message: ChatMessage; children: ReactNode };

export function UserMessageContextMenu({ chatView, message, onEdit, onInfo, children }: Props) {
  const { t } = useTranslation();
  const onCopy = (text: string) => void copyToClipboard(text);
  const handlers = { edit: onEdit, copy: onCopy, info: onInfo };
  const items = buildUserMenuActions(chatView, {
    edit: t('common.chat.messageActions.edit'),
    copy: t('common.chat.messageActions.copy'),
    info: t('common.chat.messageActions.info'),
  })
    .filter(({ id }) => handlers[id])
    .map(({ id, title, image }) => ({ id, title, icon: ICONS[image] }));

  return (
    <PopupMenu
      items={items}
      align="end"
      accessibilityHint={t('common.chat.messages.fromUser')}
      hitSlop={ROOM}
      onSelect={(id) => handleUserMenuAction(id, message, { onEdit, onCopy, onInfo })}
      style={styles.anchor}
    >
      {children}
    </PopupMenu>
  );
}

const styles = StyleSheet.create({ anchor: { alignSelf: 'flex-end', maxWidth: '100%', borderRadius: radius.lg } });
