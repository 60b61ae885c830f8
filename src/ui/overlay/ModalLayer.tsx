import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { Modal, Platform } from 'react-native';
import { useLastShown } from './useLastShown';

export type ModalLayerProps = {
  visible: boolean;
  /** Escape or the system's back action. */
  onRequestClose: () => void;
  /** The layer has gone: from now on another one can be shown, and the focus can be moved. */
  onHidden?: () => void;
  fade?: boolean;
  children: ReactNode;
};

/** A transparent layer over the whole app that holds the focus. Use it in place of React Native's `Modal`. */
export function ModalLayer({ visible, onRequestClose, onHidden, fade = true, children }: ModalLayerProps) {
  const content = useLastShown(children, visible);
  const wasVisible = useRef(false);
  const hidden = useEffectEvent(() => onHidden?.());

  // Only iOS takes time to dismiss a modal, and only iOS reports it.
  useEffect(() => {
    if (wasVisible.current && !visible && Platform.OS !== 'ios') hidden();
    wasVisible.current = visible;
  }, [visible]);

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={['portrait', 'portrait-upside-down', 'landscape']}
      animationType={fade ? 'fade' : 'none'}
      visible={visible}
      onRequestClose={onRequestClose}
      onDismiss={onHidden}
    >
      {content}
    </Modal>
  );
}
