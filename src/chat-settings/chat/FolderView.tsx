import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { useDialogFolders } from '@/api/settings/useDialogFolders';
import { FolderPickerContent } from '@/folders/FolderPickerContent';
import { useSaveNewFolder } from '@/folders/useSaveNewFolder';
import { resolveFolderSelectionToggle } from '@/core/chat-settings/folderSelection';
import { isPersistableConversationId } from '@/core/chat-settings/settingsKey';
import type { ChatFolder } from '@/core/conversations/types';
import { moveConversationToFolder } from '@/folders/moveConversationToFolder';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useChatSettings, useChatSettingsStore } from '@/state/chat-settings/useChatSettingsStore';
import { spacing } from '@/theme/scales';
import { InlineError } from '@/ui/feedback/InlineError';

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
  const saveNewFolder = useSaveNewFolder();
  const [newFolderName, setNewFolderName] = useState('');
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const describe = (failure: unknown) => failureText(failure, t('common.chatList.errors.generic'));

  const save = async (steps: () => Promise<void>) => {
    setError(null);
    setSaving(true);
    try {
      await steps();
      onComplete();
    } catch (failure) {
      setError(describe(failure));
    } finally {
      setSaving(false);
    }
  };

  const handleSelectFolder = (folder: ChatFolder) =>
    save(() => persistFolderSelection(settingsKey, resolveFolderSelectionToggle(folderId, folder.id)));

  const handleSaveFolder = () =>
    save(async () => {
      const folder = await saveNewFolder(newFolderName);
      // The form closes before the move, which may fail: a second Save would create the folder twice.
      setNewFolderName('');
      onShowCreateForm(false);
      await persistFolderSelection(settingsKey, folder.id);
    });

  if (loadFailure && folders.length === 0) {
    return <InlineError message={describe(loadFailure)} onRetry={() => void refetch()} style={styles.loadFailure} />;
  }

  return (
    <FolderPickerContent
      folders={folders}
      selectedFolderId={folderId}
      isLoading={isLoading}
      saving={saving}
      error={error}
      onSelectFolder={handleSelectFolder}
      onSearchFocus={onSearchFocus}
      showCreateForm={showCreateForm}
      newFolderName={newFolderName}
      onNewFolderNameChange={setNewFolderName}
      onSaveNewFolder={handleSaveFolder}
    />
  );
}

const styles = StyleSheet.create({ loadFailure: { marginHorizontal: spacing.lg } });
