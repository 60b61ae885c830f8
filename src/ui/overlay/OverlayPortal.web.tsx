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
import { readTap } from '@/ui/press/readTap';
import { avoidKeyboard } from './avoidKeyboard.web';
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

// Whether a press is under way whose click is still to come. A screen reader's click has no press before it, and with
// Firefox's protection against fingerprinting nothing else tells it from a mouse's.
let awaitsClick = false;
addEventListener('pointerdown', ({ button }) => (awaitsClick = button === 0), true);
addEventListener('click', () => (awaitsClick = false), true);

/** A layer over the whole page that holds the focus for as long as it is mounted. */
export function OverlayPortal({ leaving, onEscape, style, children }: Props) {
  const layer = useRef<HTMLDivElement>(null);
  const room = useRef<HTMLDivElement>(null);
  const pressBeganInside = useRef(!awaitsClick);
  const [focusTrail] = useState(currentFocusTrail);
  const escape = useEffectEvent(onEscape);

  useLayoutEffect(() => (room.current ? avoidKeyboard(room.current) : undefined), []);

  useLayoutEffect(() => {
    if (leaving || !layer.current) return undefined;
    return enterOverlay({ element: layer.current, onEscape: () => escape(), focusTrail });
  }, [leaving, focusTrail]);

  // Lifting the finger after the long press that opened the layer clicks on whatever is under it by then.
  const dropStrayClick = (event: MouseEvent) => {
    if (readTap(event) && !pressBeganInside.current) event.stopPropagation();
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
