import { useRef, type CSSProperties, type PointerEvent } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { SHEET_HANDLE_SIZE } from './sheetGeometry';

type Props = {
  /** Both get how far the handle has been pulled down; negative is up. */
  onDrag: (distance: number) => void;
  onRelease: (distance: number) => void;
  /** Moves on to the next stop, for those who can't drag. None for a sheet with one height. */
  onStep?: () => void;
};

/** A pointer that moves less than this still clicks. */
const DRAG_THRESHOLD = 4;

export function SheetHandle({ onDrag, onRelease, onStep }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const startY = useRef<number | null>(null);
  const dragged = useRef(false);

  const begin = (event: PointerEvent) => {
    event.currentTarget.setPointerCapture(event.pointerId);
    startY.current = event.clientY;
    dragged.current = false;
  };
  const move = (event: PointerEvent) => {
    if (startY.current === null) return;
    const distance = event.clientY - startY.current;
    dragged.current ||= Math.abs(distance) > DRAG_THRESHOLD;
    if (dragged.current) onDrag(distance);
  };
  const end = (event: PointerEvent) => {
    if (startY.current !== null && dragged.current) {
      onRelease(event.type === 'pointercancel' ? 0 : event.clientY - startY.current);
    }
    startY.current = null;
  };

  const drag = { onPointerDown: begin, onPointerMove: move, onPointerUp: end, onPointerCancel: end, style: grip };
  const bar = <span style={{ ...SHEET_HANDLE_SIZE, borderRadius: radius.pill, background: colors.border }} />;
  if (!onStep) return <div {...drag}>{bar}</div>;
  return (
    <button
      {...drag}
      type="button"
      aria-label={t('common.ui.resizeSheet')}
      onClick={(event) => {
        const byKeyboard = event.detail === 0;
        if (byKeyboard || !dragged.current) onStep();
      }}
    >
      {bar}
    </button>
  );
}

const grip: CSSProperties = {
  // Positioned, so that it lies over the sheet's background.
  position: 'relative',
  flex: 'none',
  height: 24,
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  border: 0,
  borderRadius: radius.pill,
  background: 'none',
  outlineOffset: -6,
  cursor: 'grab',
  touchAction: 'none',
  userSelect: 'none',
};
