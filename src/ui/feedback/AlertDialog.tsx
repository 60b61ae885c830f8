import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { VisibilityProvider } from '@/ui/layout/VisibilityProvider';
import { CenteredModal } from '@/ui/sheets/CenteredModal';
import { DialogCard } from './DialogCard';

type Props = { visible: boolean; title: string; message?: string; closeLabel?: string; onClose: () => void };

/** A notice with one button. React Native's `Alert` shows nothing in a browser. */
export function AlertDialog({ visible, title, message, closeLabel, onClose }: Props) {
  const { t } = useTranslation();
  const button = (
    <PrimaryButton onPress={onClose} style={styles.button}>
      {closeLabel ?? t('common.ui.ok')}
    </PrimaryButton>
  );
  return (
    // In a browser, a dialog closes when its screen goes out of sight. This one has to be read, also when the sidebar
    // under it closes.
    <VisibilityProvider value>
      <CenteredModal visible={visible} onClose={onClose} accessibilityLabel={title}>
        <DialogCard title={title} message={message} buttons={button} />
      </CenteredModal>
    </VisibilityProvider>
  );
}

const styles = StyleSheet.create({ button: { flex: 1 } });
