import { StyleSheet } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { useDialogFolders } from '@/api/settings/useDialogFolders';
import { resolveFolderSelectionToggle } from '@/core/chat-settings/folderSelection';
import { isPersistableConversationId } from '@/core/chat-settings/settingsKey';
import { FolderPickerContent } from '@/folders/FolderPickerContent';
import { moveConversationToFolder } from '@/folders/moveConversationToFolder';
import { useNewFolderForm } from '@/folders/useNewFolderForm';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings, useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { spacing } from '@/theme/scales';
import { InlineError } from '@/ui/feedback/InlineError';
import { useAction } from '@/ui/useAction';

type Props = {
  settingsKey: string;
  showCreateForm: boolean;
  onShowCreateForm: (show: boolean) => void;
  onSearchFocus: () => void;
  /** The chat is in the folder that was picked or created. */
  onComplete: () => void;
};

/** A new chat only notes its folder, which is stored with its first message. */
async function persistFolderSelection(settingsKey: string, folderId: string | null): Promise<void> {
  if (!isPersistableConversationId(settingsKey))
    return useChatSettingsStore.getState().patch(settingsKey, { folderId });
  await moveConversationToFolder(settingsKey, folderId, [queryKeys.conversations, queryKeys.conversation(settingsKey)]);
}

export function FolderView({ settingsKey, showCreateForm, onShowCreateForm, onSearchFocus, onComplete }: Props) {
  const { t } = useTranslation();
  const { folderId } = useChatSettings(settingsKey);
  const { folders, isLoading, error: loadFailure, refetch } = useDialogFolders();

  async function moveTo(target: string | null): Promise<void> {
    await persistFolderSelection(settingsKey, target);
    onComplete();
  }
  const moving = useAction(moveTo, 'common.chatList.errors.generic', { whatFailed: 'common.frame.missed.chatMove' });
  const newFolder = useNewFolderForm((created) => {
    // The form closes before the move, which may fail: a second Save would create the folder twice.
    onShowCreateForm(false);
    return moveTo(created);
  });

  if (loadFailure && folders.length === 0) {
    return (
      <InlineError
        message={failureText(loadFailure, t('common.chatList.errors.generic'))}
        onRetry={() => void refetch()}
        style={styles.loadFailure}
      />
    );
  }

  return (
    <FolderPickerContent
      folders={folders}
      selectedFolderId={folderId}
      isLoading={isLoading}
      saving={moving.busy || newFolder.saving}
      error={moving.error ?? newFolder.error}
      onSelectFolder={({ id }) => moving.run(resolveFolderSelectionToggle(folderId, id))}
      onSearchFocus={onSearchFocus}
      showCreateForm={showCreateForm}
      {...newFolder.fields}
    />
  );
}

const styles = StyleSheet.create({ loadFailure: { marginHorizontal: spacing.lg } });
