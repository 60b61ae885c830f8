import { useMemo } from 'react';
import {
  getConversationMenuActionKeys,
  getSidebarConversationMenuActionKeys,
} from '@/core/conversations/list/menuActionKeys';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { buildConversationMenuActions } from './buildConversationMenuActions';

/** The two menus that all rows of a list share. */
export function useConversationMenus(includeMove: boolean) {
  const { t } = useTranslation();
  const theme = useTheme();
  return useMemo(() => {
    const getKeys = includeMove ? getConversationMenuActionKeys : getSidebarConversationMenuActionKeys;
    const titles = {
      share: t('common.chat.messageActions.share'),
      info: t('common.chat.messageActions.info'),
      rename: t('common.chatList.actions.rename'),
      pin: t('common.chatList.actions.pin'),
      unpin: t('common.chatList.actions.unpin'),
      move: t('common.chatList.actions.move'),
      delete: t('common.chatList.actions.delete'),
    };
    return {
      pinned: buildConversationMenuActions(getKeys(true), titles, theme),
      unpinned: buildConversationMenuActions(getKeys(false), titles, theme),
    };
  }, [includeMove, t, theme]);
}
