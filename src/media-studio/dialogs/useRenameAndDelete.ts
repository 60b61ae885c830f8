import { useNavigation } from 'expo-router';
import { useState } from 'react';
import type { useErrorText } from '@/media-studio/common/useErrorText';
import { useTask } from '@/media-studio/common/useTask';

type Subject = { rename: (title: string) => Promise<void>; remove: () => Promise<void>; leave: () => void };

/** The state and the props of the two dialogs, for a screen that shows one item or one collection. */
export function useRenameAndDelete({ rename, remove, leave }: Subject, errorText: ReturnType<typeof useErrorText>) {
  const { error, clearError, showFailure } = errorText;
  const navigation = useNavigation();
  const [shown, setShown] = useState<'rename' | 'delete'>();
  const renaming = useTask();
  const deleting = useTask();
  const close = (dialog: typeof shown) => setShown((current) => (current === dialog ? undefined : current));

  async function submitTitle(title: string): Promise<void> {
    await rename(title);
    clearError();
    close('rename');
  }

  async function confirmDelete(): Promise<void> {
    await remove();
    close('delete');
    // The user may have left before the answer came; going back would then close another screen.
    if (navigation.isFocused()) leave();
  }

  return {
    open: (dialog: 'rename' | 'delete') => {
      clearError();
      setShown(dialog);
    },
    renameProps: {
      visible: shown === 'rename',
      busy: renaming.busy,
      error,
      onSubmit: (title: string) => renaming.run(() => submitTitle(title), showFailure),
      onClose: () => close('rename'),
    },
    deleteProps: {
      visible: shown === 'delete',
      busy: deleting.busy,
      error,
      onConfirm: () => deleting.run(confirmDelete, showFailure),
      onClose: () => close('delete'),
    },
  };
}
