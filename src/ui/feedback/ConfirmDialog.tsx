import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { CenteredModal } from '@/ui/sheets/CenteredModal';
import { DialogCard } from './DialogCard';
import { InlineError } from './InlineError';

type Props = {
  visible: boolean;
  title: string;
  message?: string;
  /** Names the action ("Delete"), not the answer ("Yes"). */
  confirmLabel: string;
  cancelLabel?: string;
  destructive?: boolean;
  /** The action runs: the confirm button shows a spinner. */
  loading?: boolean;
  confirmDisabled?: boolean;
  /** Why the action failed; the dialog stays open for another try. */
  error?: string | null;
  /** The owner hides the dialog when the action is done. */
  onConfirm: () => void;
  onCancel: () => void;
  /** More content under the message, such as one text field. The buttons scroll with it. */
  children?: ReactNode;
};

export function ConfirmDialog({
  visible,
  title,
  message,
  confirmLabel,
  cancelLabel,
  destructive = false,
  loading,
  confirmDisabled,
  error,
  onConfirm,
  onCancel,
  children,
}: Props) {
  const { t } = useTranslation();
  const buttons = (
    <>
      <PrimaryButton variant="secondary" onPress={onCancel} style={styles.button}>
        {cancelLabel ?? t('common.ui.cancel')}
      </PrimaryButton>
      <PrimaryButton
        variant={destructive ? 'danger' : 'primary'}
        loading={loading}
        disabled={confirmDisabled}
        onPress={onConfirm}
        style={styles.button}
      >
        {confirmLabel}
      </PrimaryButton>
    </>
  );
  return (
    <CenteredModal visible={visible} onClose={onCancel} accessibilityLabel={title}>
      <DialogCard title={title} message={message} buttons={buttons} scrollsButtons={children !== undefined}>
        {children}
        <InlineError message={error} />
      </DialogCard>
    </CenteredModal>
  );
}

// Side by side while both labels fit, else one under the other.
const styles = StyleSheet.create({ button: { flexGrow: 1, minWidth: '45%', maxWidth: '100%' } });
