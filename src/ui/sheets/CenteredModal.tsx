import type { ReactNode } from 'react';
import { StyleSheet, View, type DimensionValue } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { spacing } from '@/theme/scales';
import { KeyboardAvoidingView } from '@/ui/keyboard/KeyboardAvoidingView';
import { Backdrop } from '@/ui/overlay/Backdrop';
import { ModalLayer } from '@/ui/overlay/ModalLayer';

type Props = {
  visible: boolean;
  /** A press on the backdrop, Escape or the system's back action; not called when the owner hides the modal. */
  onClose: () => void;
  /** The dialog's name, usually its title. */
  accessibilityLabel: string;
  maxHeight?: DimensionValue;
  /** The children supply their own background, corners and padding. */
  children: ReactNode;
};

export function CenteredModal({ visible, onClose, accessibilityLabel, maxHeight = '85%', children }: Props) {
  const { t } = useTranslation();
  return (
    <ModalLayer visible={visible} onRequestClose={onClose}>
      <Backdrop accessibilityLabel={t('common.ui.closeModalBackdrop')} onPress={onClose} style={styles.backdrop} />
      <KeyboardAvoidingView style={styles.centre}>
        <View
          role="dialog"
          aria-label={accessibilityLabel}
          tabIndex={-1}
          onAccessibilityEscape={onClose}
          style={[styles.box, { maxHeight }]}
        >
          {children}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  backdrop: { backgroundColor: fixedColors.modalBackdrop },
  centre: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.xl,
    pointerEvents: 'box-none',
  },
  box: { width: '100%', maxWidth: 560, flexShrink: 1, overflow: 'hidden', pointerEvents: 'box-none' },
});
