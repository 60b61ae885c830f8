import { useTranslation } from '@/i18n/useTranslation';
import { ConfirmDialog } from '@/ui/feedback/ConfirmDialog';

type Props = { visible: boolean; busy: boolean; error: string | null; onConfirm: () => void; onClose: () => void };

export function ConfirmDeleteModal({ busy, onClose, ...dialog }: Props) {
  const { t } = useTranslation();
  return (
    <ConfirmDialog
      {...dialog}
      destructive
      title={t('common.mediaStudio.detail.delete')}
      message={t('common.mediaStudio.detail.deleteConfirm')}
      confirmLabel={t('common.mediaStudio.detail.delete')}
      cancelLabel={t('common.mediaStudio.detail.cancel')}
      loading={busy}
      onCancel={onClose}
    />
  );
}
