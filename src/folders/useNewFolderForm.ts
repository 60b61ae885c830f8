import { useState } from 'react';
import { useAction } from '@/ui/useAction';
import { useSaveNewFolder } from './useSaveNewFolder';

/** The "new folder" form of `FolderPickerContent`. The name is gone once the folder is stored, whatever comes after. */
export function useNewFolderForm(onCreated: (folderId: string) => Promise<void>) {
  const saveNewFolder = useSaveNewFolder();
  const [name, setName] = useState('');
  const creating = useAction(
    async () => {
      const folder = await saveNewFolder(name.trim());
      setName('');
      await onCreated(folder.id);
    },
    'common.chatList.errors.generic',
    { whatFailed: 'common.frame.missed.folder' },
  );

  return {
    saving: creating.busy,
    error: creating.error,
    fields: { newFolderName: name, onNewFolderNameChange: setName, onSaveNewFolder: () => creating.run() },
  };
}
