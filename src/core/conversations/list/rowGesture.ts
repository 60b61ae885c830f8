/** A pointer that rests this long on a row no longer taps it. */
export const LONGEST_TAP_MS = 250;
const DRAG_DISTANCE = 6;

/** "touched" and "clicked": a finger or a mouse button is down and hasn't rested or moved yet. */
export type RowGesturePhase = 'idle' | 'touched' | 'clicked' | 'lifted' | 'dragging';

export type RowGestureEvent =
  | { type: 'touch' | 'click' | 'rest' | 'cancel' }
  /** `distance` counts from where the pointer went down; `y` is in window coordinates. */
  | { type: 'move'; distance: number; y: number }
  | { type: 'release'; y: number };

export type RowGestureEffect = 'vibrate' | 'beginDrag' | 'updateDrag' | 'drop' | 'cancelDrag' | 'openMenu';

type Step = { phase: RowGesturePhase; effects: RowGestureEffect[] };

const step = (phase: RowGesturePhase, ...effects: RowGestureEffect[]): Step => ({ phase, effects });

function stepMove(phase: RowGesturePhase, distance: number): Step {
  if (phase === 'dragging') return step(phase, 'updateDrag');
  if (phase === 'idle' || distance < DRAG_DISTANCE) return step(phase);
  // A finger that moves before it has rested scrolls the list.
  return phase === 'touched' ? step('idle') : step('dragging', 'beginDrag', 'updateDrag');
}

/** What a pointer does to a draggable row. A tap has no effect here: it is left to the row. */
export function stepRowGesture(phase: RowGesturePhase, event: RowGestureEvent): Step {
  switch (event.type) {
    case 'touch':
      return step('touched');
    case 'click':
      return step('clicked');
    case 'rest':
      return phase === 'touched' || phase === 'clicked' ? step('lifted', 'vibrate') : step(phase);
    case 'move':
      return stepMove(phase, event.distance);
    case 'release':
      if (phase === 'dragging') return step('idle', 'drop');
      return phase === 'lifted' ? step('idle', 'openMenu') : step('idle');
    default:
      return phase === 'dragging' ? step('idle', 'cancelDrag') : step('idle');
  }
}

export const isRowLifted = (phase: RowGesturePhase) => phase === 'lifted' || phase === 'dragging';
