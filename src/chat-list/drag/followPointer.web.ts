import {
  isRowLifted,
  LONGEST_TAP_MS,
  type RowGestureEvent,
  type RowGesturePhase,
} from '@/core/conversations/list/rowGesture';

/** Reports what a finger or a mouse does to `row` and moves the row along, until the returned function is called. */
export function followPointer(
  row: HTMLElement,
  phase: () => RowGesturePhase,
  report: (event: RowGestureEvent) => void,
): () => void {
  const mounted = new AbortController();
  let press = new AbortController();
  /** Whether the last press lifted the row, which makes the click that follows it no tap. */
  let wasLifted = false;

  function send(event: RowGestureEvent): void {
    report(event);
    wasLifted ||= isRowLifted(phase());
    if (phase() === 'idle') press.abort();
  }
  const cancel = () => send({ type: 'cancel' });

  function begin(down: PointerEvent): void {
    if (!down.isPrimary || down.button !== 0) return;
    press.abort();
    press = new AbortController();
    wasLifted = false;
    const options = { signal: press.signal, capture: true };
    const boxTop = () => row.parentElement?.getBoundingClientRect().top ?? 0;
    const startTop = boxTop();
    let last = down;

    function follow(): void {
      const shift = last.clientY - down.clientY;
      send({ type: 'move', distance: Math.hypot(last.clientX - down.clientX, shift), y: last.clientY });
      // A wheel scrolls the row's box away under a mouse that stands still.
      if (phase() === 'dragging') row.style.translate = `0 ${shift + startTop - boxTop()}px`;
    }
    function onPointer(type: 'pointermove' | 'pointerup' | 'pointercancel', listener: (event: PointerEvent) => void) {
      window.addEventListener(type, (event) => event.pointerId === down.pointerId && listener(event), options);
    }

    send({ type: down.pointerType === 'mouse' ? 'click' : 'touch' });
    const rest = setTimeout(() => send({ type: 'rest' }), LONGEST_TAP_MS);
    press.signal.addEventListener('abort', () => clearTimeout(rest));
    onPointer('pointermove', (event) => {
      last = event;
      follow();
    });
    onPointer('pointerup', ({ clientY }) => send({ type: 'release', y: clientY }));
    onPointer('pointercancel', cancel);
    window.addEventListener('scroll', follow, options);
    window.addEventListener('keydown', ({ key }) => key === 'Escape' && cancel(), options);
    window.addEventListener('blur', cancel, { signal: press.signal });
  }

  function swallow(event: Event): void {
    if (event.cancelable) event.preventDefault();
    if (event.type === 'click' || event.type === 'contextmenu') event.stopPropagation();
  }

  const options = { signal: mounted.signal, capture: true, passive: false };
  row.addEventListener('pointerdown', begin, options);
  // `touch-action` can't change during a touch, so a lifted row stops the scroll here.
  row.addEventListener('touchmove', (event) => isRowLifted(phase()) && swallow(event), options);
  // The click that a touch ends in would land on the backdrop of the menu that it has just opened.
  row.addEventListener('touchend', (event) => wasLifted && swallow(event), options);
  // A click from the keyboard has no `detail`.
  row.addEventListener('click', (event) => wasLifted && event.detail > 0 && swallow(event), options);
  // A long touch sends this too, while the finger is still down.
  row.addEventListener('contextmenu', (event) => isRowLifted(phase()) && swallow(event), options);

  return () => {
    press.abort();
    mounted.abort();
  };
}
