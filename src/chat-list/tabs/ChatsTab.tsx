import { useMemo } from 'react';
import { SectionHeader } from '@/chat-list/rows/SectionHeader';
import { useIdSet } from '@/chat-list/screen/useIdSet';
import type { ChatListController } from '@/chat-list/useChatListController';
import {
  buildByTypeRows,
  buildMixedRows,
  type ChatsTabRow,
  type ChatsTabSection,
} from '@/core/conversations/list/tabRows';
import { useTranslation } from '@/i18n/useTranslation';
import { EntryRowView } from './EntryRowView';
import { TabList } from './TabList';

const BOTTOM_SPACE = 120;

export function ChatsTab({ controller }: { controller: ChatListController }) {
  const { t } = useTranslation();
  const { chatsTabData, viewMode, sortByTab } = controller;
  const { ids: collapsed, toggle } = useIdSet<ChatsTabSection>();
  const rows = useMemo(
    () =>
      viewMode === 'mixed' ? buildMixedRows(chatsTabData, sortByTab.chats) : buildByTypeRows(chatsTabData, collapsed),
    [viewMode, chatsTabData, sortByTab.chats, collapsed],
  );

  const renderRow = (row: ChatsTabRow) =>
    row.kind === 'section' ? (
      <SectionHeader
        label={t(`common.chatList.section.${row.section}`)}
        expanded={row.expanded}
        onToggle={() => toggle(row.section)}
      />
    ) : (
      <EntryRowView row={row} controller={controller} />
    );

  return (
    <TabList
      controller={controller}
      rows={rows}
      renderRow={renderRow}
      emptyText={t('common.chatList.empty.chats')}
      bottomSpace={BOTTOM_SPACE}
    />
  );
}
