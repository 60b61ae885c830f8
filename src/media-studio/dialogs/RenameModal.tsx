import { useState } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { ConfirmDialog } from '@/ui/feedback/ConfirmDialog';
import { NameField } from '@/ui/inputs/NameField';

type Props = {
  visible: boolean;
  initialTitle: string;
  busy: boolean;
  error: string | null;
  onSubmit: (title: string) => void;
  onClose: () => void;
};

/** The caller sends the request and hides the dialog when it has succeeded. */
export function RenameModal({ visible, initialTitle, busy, error, onSubmit, onClose }: Props) {
  const { t } = useTranslation();
  const [text, setText] = useState(initialTitle);
  const [shown, setShown] = useState({ visible, initialTitle });
  if (shown.visible !== visible || shown.initialTitle !== initialTitle) {
    setShown({ visible, initialTitle });
    if (visible) setText(initialTitle);
  }
  const title = text.trim();
  const submit = () => title && onSubmit(title);

  return (
    <ConfirmDialog
      visible={visible}
      title={t('common.mediaStudio.detail.rename')}
      confirmLabel={t('common.mediaStudio.detail.save')}
      cancelLabel={t('common.mediaStudio.detail.cancel')}
      confirmDisabled={!title}
      loading={busy}
      error={error}
      onConfirm={submit}
      onCancel={onClose}
    >
      <NameField
        placeholder={t('common.mediaStudio.detail.renamePlaceholder')}
        value={text}
        onChangeText={setText}
        onSubmitEditing={submit}
      />
    </ConfirmDialog>
  );
}
