import type { LegendListRef } from '@legendapp/list/react-native';
import { useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDragChatContext } from '@/chat-list/drag/DragChatContext';
import { FolderRow } from '@/chat-list/rows/FolderRow';
import { SectionHeader } from '@/chat-list/rows/SectionHeader';
import { getNewFolderButtonBottom } from '@/chat-list/screen/pillLayout';
import type { ChatListController } from '@/chat-list/useChatListController';
import { folderTargetId, UNFOLDERED_TARGET_ID } from '@/core/conversations/list/dropTargets';
import { formatFoldersFooter } from '@/core/conversations/list/footers';
import { buildFoldersRows, chatRowKey, type FoldersTabRow } from '@/core/conversations/list/tabRows';
import { useTranslation } from '@/i18n/useTranslation';
import { crypto } from '@/platform/crypto/crypto';
import { shadows } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { ContentColumn } from '@/ui/layout/ContentColumn';
import { EntryRowView } from './EntryRowView';
import { TabList } from './TabList';

const NEW_FOLDER_BUTTON_SPACE = 56;

export function FoldersTab({ controller }: { controller: ChatListController }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const buttonBottom = getNewFolderButtonBottom(useSafeAreaInsets().bottom);
  const coveredHeight = buttonBottom + NEW_FOLDER_BUTTON_SPACE;
  const { draggingChatId, highlightedTargetId } = useDragChatContext();
  const { foldersData, expandedFolderIds, pinnedItems, folders, setActiveSheet } = controller;
  const rows = useMemo(
    () => buildFoldersRows(foldersData, expandedFolderIds, pinnedItems),
    [foldersData, expandedFolderIds, pinnedItems],
  );

  // The button floats over the whole list, so a new folder's row may be far above what is in sight.
  const list = useRef<LegendListRef>(null);
  const newFolderId = useRef<string>(undefined);
  useEffect(() => {
    const index = rows.findIndex((row) => row.kind === 'folder' && row.folder.id === newFolderId.current);
    if (index < 0) return;
    newFolderId.current = undefined;
    void list.current?.scrollIndexIntoView({ index, viewportMargin: { end: coveredHeight } });
  }, [rows, coveredHeight]);
  const createFolder = () => {
    newFolderId.current = crypto.randomUuid();
    setActiveSheet({ type: 'create-folder', newId: newFolderId.current });
  };

  const renderRow = (row: FoldersTabRow) => {
    if (row.kind === 'chat') return <EntryRowView draggable row={row} controller={controller} />;
    if (row.kind === 'unfiled-header') {
      return (
        <>
          <View style={[styles.divider, { backgroundColor: colors.borderStrong }]} />
          <SectionHeader
            label={t('common.chatList.section.chats')}
            collapsible={false}
            dropTargetId={UNFOLDERED_TARGET_ID}
            highlighted={highlightedTargetId === UNFOLDERED_TARGET_ID}
          />
        </>
      );
    }
    const { folder, expanded } = row;
    return (
      <FolderRow
        folder={folder}
        expanded={expanded}
        highlighted={highlightedTargetId === folderTargetId(folder.id)}
        onToggle={() => controller.toggleFolder(folder.id)}
        onRename={() => setActiveSheet({ type: 'rename-folder', folder })}
        onDelete={() => controller.handleDeleteFolder(folder.id)}
      />
    );
  };

  return (
    <>
      <View style={[styles.overlay, { bottom: buttonBottom }]}>
        <ContentColumn style={styles.corner}>
          <PrimaryButton onPress={createFolder} style={styles.newFolder}>
            {t('common.chatList.newFolderButton')}
          </PrimaryButton>
        </ContentColumn>
      </View>
      <TabList
        list={list}
        controller={controller}
        rows={rows}
        renderRow={renderRow}
        footer={formatFoldersFooter(folders.length, (key, values) => t(`common.chatList.${key}`, values))}
        bottomSpace={coveredHeight}
        heldKey={draggingChatId ? chatRowKey(draggingChatId) : undefined}
      />
    </>
  );
}

const styles = StyleSheet.create({
  divider: { height: StyleSheet.hairlineWidth, marginHorizontal: spacing.lg, marginVertical: spacing.sm },
  overlay: { position: 'absolute', zIndex: 1, left: 0, right: 0, pointerEvents: 'box-none' },
  corner: { alignItems: 'flex-end', paddingRight: spacing.lg, pointerEvents: 'box-none' },
  newFolder: { borderRadius: radius.pill, boxShadow: shadows.roundButton },
});
