import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useInvalidateDialogFolders } from '@/api/settings/useDialogFolders';
import { resolveFolderSelectionToggle } from '@/core/chat-settings/folderSelection';
import { isChatFolder } from '@/core/conversations/folderIds';
import type { ChatFolder } from '@/core/conversations/types';
import { CreateFolderButton } from '@/folders/CreateFolderButton';
import { FolderPickerContent } from '@/folders/FolderPickerContent';
import { useNewFolderForm } from '@/folders/useNewFolderForm';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { BottomSheetShell, type BottomSheetShellHandle } from '@/ui/sheets/BottomSheetShell';
import { SheetHeader } from '@/ui/sheets/SheetHeader';

const FULL_HEIGHT_SNAP_INDEX = 1;

type Props = {
  /** Agent folders among them aren't offered: a chat in one would show as unfiled. */
  folders: readonly ChatFolder[];
  currentFolderId: string | null | undefined;
  error?: string | null;
  /** A move is under way, which blocks the rows. */
  loading?: boolean;
  onClose: () => void;
  /** Null takes the chat out of its folder. The caller moves the chat and closes the sheet. */
  onSelectFolder: (folderId: string | null) => void;
};

export function MoveToFolderSheet({ visible, ...props }: Props & { visible: boolean }) {
  const { colors } = useTheme();
  const sheet = useRef<BottomSheetShellHandle>(null);
  return (
    <BottomSheetShell
      ref={sheet}
      visible={visible}
      onClose={props.onClose}
      sizing="snap"
      sheetBackgroundColor={colors.cardMuted}
      sheetStyle={{ borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border }}
    >
      <MoveSheetContent {...props} onSearchFocus={() => sheet.current?.snapToIndex(FULL_HEIGHT_SNAP_INDEX)} />
    </BottomSheetShell>
  );
}

/** Lives for one opening, so each starts without a form, a name or an error. */
function MoveSheetContent(props: Props & { onSearchFocus: () => void }) {
  const { folders, currentFolderId, error, loading = false, onClose, onSelectFolder, onSearchFocus } = props;
  const { t } = useTranslation();
  const reloadFolders = useInvalidateDialogFolders();
  const [showCreateForm, setShowCreateForm] = useState(false);
  const newFolder = useNewFolderForm(async (folderId) => {
    await reloadFolders();
    setShowCreateForm(false);
    onSelectFolder(folderId);
  });

  return (
    <>
      <SheetHeader
        mode="root"
        title={t('common.chatList.actions.move')}
        onClose={onClose}
        closeAccessibilityLabel={t('common.ui.close')}
        right={<CreateFolderButton onPress={() => setShowCreateForm(true)} />}
      />
      <FolderPickerContent
        folders={folders.filter(isChatFolder)}
        selectedFolderId={currentFolderId}
        saving={newFolder.saving || loading}
        error={error || newFolder.error}
        onSelectFolder={({ id }) => onSelectFolder(resolveFolderSelectionToggle(currentFolderId, id))}
        onSearchFocus={onSearchFocus}
        showCreateForm={showCreateForm}
        {...newFolder.fields}
      />
    </>
  );
}
