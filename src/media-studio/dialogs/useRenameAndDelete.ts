import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { useAction } from '@/ui/useAction';

type Dialog = 'rename' | 'delete';
type Subject = { rename: (title: string) => Promise<void>; remove: () => Promise<void>; leave: () => void };

/** The state and the props of the two dialogs, for a screen that shows one item or one collection. */
export function useRenameAndDelete({ rename, remove, leave }: Subject) {
  const navigation = useNavigation();
  const [shown, setShown] = useState<Dialog>();
  const close = (dialog: Dialog) => setShown((current) => (current === dialog ? undefined : current));

  const renaming = useAction(
    async (title: string) => {
      await rename(title);
      close('rename');
    },
    'common.mediaStudio.errors.generic',
    { isShown: shown === 'rename', whatFailed: 'common.frame.missed.rename' },
  );

  const deleting = useAction(
    async () => {
      await remove();
      close('delete');
      // The user may have left before the answer came; going back would then close another screen.
      if (navigation.isFocused()) leave();
    },
    'common.mediaStudio.errors.generic',
    { isShown: shown === 'delete', whatFailed: 'common.frame.missed.deletion' },
  );

  return {
    open: (dialog: Dialog) => {
      renaming.clearError();
      deleting.clearError();
      setShown(dialog);
    },
    renameProps: {
      visible: shown === 'rename',
      busy: renaming.busy,
      error: renaming.error,
      onSubmit: renaming.run,
      onClose: () => close('rename'),
    },
    deleteProps: {
      visible: shown === 'delete',
      busy: deleting.busy,
      error: deleting.error,
      onConfirm: () => deleting.run(),
      onClose: () => close('delete'),
    },
  };
}
