import { useMemo } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getChatListFooterPaddingBottom } from '@/chat-list/screen/pillLayout';
import type { ChatListController } from '@/chat-list/useChatListController';
import { formatRecentsFooter } from '@/core/conversations/list/footers';
import { RECENTS_WINDOW_DAYS } from '@/core/conversations/list/recentsTab';
import { buildRecentsRows } from '@/core/conversations/list/tabRows';
import { useTranslation } from '@/i18n/useTranslation';
import { EntryRowView } from './EntryRowView';
import { TabList } from './TabList';

export function RecentsTab({ controller }: { controller: ChatListController }) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const { recentsData, pinnedItems } = controller;
  const rows = useMemo(() => buildRecentsRows(recentsData, pinnedItems), [recentsData, pinnedItems]);
  return (
    <TabList
      controller={controller}
      rows={rows}
      renderRow={(row) => <EntryRowView row={row} controller={controller} />}
      emptyText={t('common.chatList.empty.recents')}
      footer={formatRecentsFooter(rows.length, RECENTS_WINDOW_DAYS, (key, values) =>
        t(`common.chatList.${key}`, values),
      )}
      bottomSpace={getChatListFooterPaddingBottom(bottom)}
    />
  );
}
