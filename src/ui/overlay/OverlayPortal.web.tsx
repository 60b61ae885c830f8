import {
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type CSSProperties,
  type MouseEvent,
  type ReactNode,
  type SyntheticEvent,
} from 'react';
import { createPortal } from 'react-dom';
import { keepInSight } from './keepInSight.web';
import { currentFocusTrail, enterOverlay } from './overlayStack.web';

type Props = {
  /** True during the closing animation: the focus is given back at once, and presses are swallowed until it has gone. */
  leaving: boolean;
  onEscape: () => void;
  style?: CSSProperties;
  children: ReactNode;
};

// React bubbles events through a portal, and a press in a dialog must not press the row that owns the dialog.
const keepInside = (event: SyntheticEvent) => event.stopPropagation();

/** A layer over the whole page that holds the focus for as long as it is mounted. */
export function OverlayPortal({ leaving, onEscape, style, children }: Props) {
  const layer = useRef<HTMLDivElement>(null);
  const room = useRef<HTMLDivElement>(null);
  const pressBeganInside = useRef(false);
  const [focusTrail] = useState(currentFocusTrail);
  const escape = useEffectEvent(onEscape);

  useLayoutEffect(() => (room.current ? keepInSight(room.current) : undefined), []);

  useLayoutEffect(() => {
    if (leaving || !layer.current) return undefined;
    return enterOverlay({ element: layer.current, onEscape: () => escape(), focusTrail });
  }, [leaving, focusTrail]);

  // Lifting the finger after the long press that opened the layer clicks on whatever is under it by then.
  const dropStrayClick = (event: MouseEvent) => {
    if (event.isTrusted && event.detail > 0 && !pressBeganInside.current) event.stopPropagation();
  };

  return createPortal(
    <div
      ref={layer}
      style={{ ...cover, zIndex: 9999, ...style }}
      onPointerDownCapture={() => (pressBeganInside.current = true)}
      onMouseDownCapture={(event) => {
        if (!pressBeganInside.current) event.preventDefault();
      }}
      onClickCapture={dropStrayClick}
      onClick={keepInside}
      onKeyDown={keepInside}
      onContextMenu={keepInside}
    >
      <div ref={room} inert={leaving} style={cover}>
        {children}
      </div>
    </div>,
    document.body,
  );
}

const cover: CSSProperties = {
  position: 'fixed',
  inset: 0,
  display: 'flex',
  flexDirection: 'column',
  overflow: 'clip',
};
