import { useMemo } from 'react';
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
  const { draggingChatId, highlightedTargetId } = useDragChatContext();
  const { foldersData, expandedFolderIds, pinnedItems, folders, setActiveSheet } = controller;
  const rows = useMemo(
    () => buildFoldersRows(foldersData, expandedFolderIds, pinnedItems),
    [foldersData, expandedFolderIds, pinnedItems],
  );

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
          <PrimaryButton
            onPress={() => setActiveSheet({ type: 'create-folder', newId: crypto.randomUuid() })}
            style={styles.newFolder}
          >
            {t('common.chatList.newFolderButton')}
          </PrimaryButton>
        </ContentColumn>
      </View>
      <TabList
        controller={controller}
        rows={rows}
        renderRow={renderRow}
        footer={formatFoldersFooter(folders.length, (key, values) => t(`common.chatList.${key}`, values))}
        bottomSpace={buttonBottom + NEW_FOLDER_BUTTON_SPACE}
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
