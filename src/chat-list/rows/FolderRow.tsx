import { StyleSheet } from 'react-native';
import { DropTargetView } from '@/chat-list/drag/DropTargetView';
import { folderTargetId } from '@/core/conversations/list/dropTargets';
import type { ChatFolder } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconDotsVertical, IconPencil, IconTrash } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { PopupMenu } from '@/ui/menu/PopupMenu';
import { ROW_ICON_SIZE, rowStyles } from './rowStyles';
import { TurningChevron } from './TurningChevron';

type Props = {
  folder: ChatFolder;
  expanded: boolean;
  highlighted: boolean;
  onToggle: () => void;
  onRename: () => void;
  onDelete: () => void;
};

export function FolderRow({ folder, expanded, highlighted, onToggle, onRename, onDelete }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <DropTargetView
      id={folderTargetId(folder.id)}
      type="folder"
      folderId={folder.id}
      highlighted={highlighted}
      style={styles.row}
    >
      <ListRow
        leading={<TurningChevron expanded={expanded} />}
        title={folder.name}
        titleLines={1}
        titleStyle={styles.name}
        aria-expanded={expanded}
        onPress={onToggle}
        style={[rowStyles.row, styles.toggle]}
      />
      <PopupMenu
        aria-label={t('common.chatList.actions.menu')}
        align="end"
        hitSlop={spacing.xs}
        items={[
          { id: 'rename', title: t('common.chatList.folder.rename'), icon: IconPencil, iconColor: colors.primary },
          {
            id: 'delete',
            title: t('common.chatList.folder.delete'),
            icon: IconTrash,
            iconColor: colors.palette.red[500],
            destructive: true,
          },
        ]}
        onSelect={(id) => (id === 'rename' ? onRename() : onDelete())}
        style={({ pressed }) => [styles.menuButton, pressed && styles.pressed]}
      >
        <IconDotsVertical size={ROW_ICON_SIZE} color={colors.iconMuted} />
      </PopupMenu>
    </DropTargetView>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: spacing.xs },
  toggle: { flex: 1 },
  name: { fontWeight: '600' },
  menuButton: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  pressed: { opacity: opacity.pressed },
});
