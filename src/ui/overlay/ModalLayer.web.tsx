import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { IsVisibleContext } from '@/ui/layout/VisibilityProvider';
import type { ModalLayerProps } from './ModalLayer';
import { OverlayPortal } from './OverlayPortal.web';
import { useExitDelay } from './useExitDelay';
import { useLastShown } from './useLastShown';

const FADE_MS = 140;

export function ModalLayer({ visible, onRequestClose, onHidden, fade = true, children }: ModalLayerProps) {
  const content = useLastShown(children, visible);
  const [mounted, setMounted] = useState(visible);
  if (visible !== mounted && (visible || !fade)) setMounted(visible);
  useExitDelay(mounted && !visible, FADE_MS, () => setMounted(false));

  const wasMounted = useRef(false);
  const hidden = useEffectEvent(() => onHidden?.());
  useEffect(() => {
    if (wasMounted.current && !mounted) hidden();
    wasMounted.current = mounted;
  }, [mounted]);

  // A browser's back button leaves the screen under an open layer, which would stay over the next one. A layer that
  // opens only afterwards stays, since it may tell of a failure.
  const isScreenVisible = useContext(IsVisibleContext);
  const closeIfLeft = useEffectEvent(() => visible && !isScreenVisible && onRequestClose());
  useEffect(() => (visible && isScreenVisible ? () => void closeIfLeft() : undefined), [visible, isScreenVisible]);

  if (!mounted) return null;
  const fading = { animation: `fade-in ${FADE_MS}ms`, transition: `opacity ${FADE_MS}ms`, opacity: visible ? 1 : 0 };
  return (
    <OverlayPortal leaving={!visible} onEscape={onRequestClose} style={fade ? fading : undefined}>
      {content}
    </OverlayPortal>
  );
}
