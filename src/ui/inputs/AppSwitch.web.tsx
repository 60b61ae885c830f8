import { useState, type CSSProperties } from 'react';
import { fixedColors, shadows } from '@/theme/fixedColors';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { takesPress } from '@/ui/press/takesPress';
import { TouchArea } from '@/ui/press/TouchArea.web';
import { useChangeTime } from '@/ui/press/useChangeTime';
import type { AppSwitchProps } from './AppSwitch';

const THUMB_SIZE = 22;
const THUMB_TRAVEL = 18;
const TRACK_PADDING = 2;
/** The switch is lower than a touch target, and stands in a row that isn't. */
const ROOM = { top: 9, bottom: 9 };

/** A browser has no switch of its own. */
export function AppSwitch({ value, onValueChange, accessibilityLabel, disabled = false }: AppSwitchProps) {
  const { colors } = useTheme();
  // A browser drops the focus of a disabled button, and flipping a switch disables it for the time of its save.
  const [hasFocus, setHasFocus] = useState(false);
  const changedAt = useChangeTime();
  return (
    <button
      type="button"
      role="switch"
      data-repeats
      aria-label={accessibilityLabel}
      aria-checked={value}
      aria-disabled={disabled}
      disabled={disabled && !hasFocus}
      onFocus={() => setHasFocus(true)}
      onBlur={() => setHasFocus(false)}
      onClick={(event) => {
        event.stopPropagation();
        const isTaken = takesPress(event, { repeats: true, changedAt: changedAt.current });
        if (isTaken && !disabled) onValueChange(!value);
      }}
      style={{
        ...track,
        background: value ? colors.primary : colors.border,
        ...(disabled && { opacity: 0.5, cursor: 'default' }),
      }}
    >
      <TouchArea hitSlop={ROOM} />
      <span style={{ ...thumb, transform: `translateX(${value ? THUMB_TRAVEL : 0}px)` }} />
    </button>
  );
}

const track: CSSProperties = {
  position: 'relative',
  flex: 'none',
  width: THUMB_SIZE + THUMB_TRAVEL + 2 * TRACK_PADDING,
  padding: TRACK_PADDING,
  border: 0,
  borderRadius: radius.pill,
  cursor: 'pointer',
  transition: 'background 150ms',
};

const thumb: CSSProperties = {
  display: 'block',
  width: THUMB_SIZE,
  height: THUMB_SIZE,
  borderRadius: radius.pill,
  background: fixedColors.white,
  boxShadow: shadows.thumb,
  transition: 'transform 150ms',
};
