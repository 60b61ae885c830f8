import type { KeyboardEvent, MouseEvent, PointerEvent } from 'react';

const CHOICES = ':is([role="radio"], [role="checkbox"], [role="menuitem"], [role="tab"]):not([aria-disabled="true"])';

function nextIndex(key: string, index: number, count: number): number | null {
  switch (key) {
    case 'ArrowDown':
    case 'ArrowRight':
      return (index + 1) % count;
    case 'ArrowUp':
    case 'ArrowLeft':
      return index <= 0 ? count - 1 : index - 1;
    case 'Home':
      return 0;
    case 'End':
      return count - 1;
    default:
      return null;
  }
}

export const choiceKeyProps = {
  onKeyDownCapture(event: KeyboardEvent<HTMLElement>) {
    const choices = [...event.currentTarget.querySelectorAll<HTMLElement>(CHOICES)];
    const index = choices.findIndex((choice) => choice === event.target);
    const next = nextIndex(event.key, index, choices.length);
    if (next === null) return;
    choices[next]?.focus();
    event.preventDefault();
  },
};

export function contextMenuProps(open: (clickX?: number) => void) {
  return {
    // The press would take the focus from a field, and the first space typed after the menu would press this view. On a
    // Mac, a click with Ctrl opens the menu too.
    onMouseDown(event: MouseEvent) {
      const isTyping = document.activeElement?.matches('input, textarea');
      if (isTyping && (event.button === 2 || event.ctrlKey)) event.preventDefault();
    },
    onContextMenu(event: MouseEvent) {
      event.preventDefault();
      // Keys and a finger's long press send this event too, after they have opened the menu at the view's edge.
      open(event.button === 2 || event.ctrlKey ? event.clientX : undefined);
    },
    // Not every system turns these keys into a context menu event.
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'ContextMenu' && !(event.key === 'F10' && event.shiftKey)) return;
      event.preventDefault();
      open();
    },
  };
}

const SLIDER_STEPS: Record<string, number> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
  Home: -Infinity,
  End: Infinity,
};

export function sliderKeyProps(step: (steps: number) => void) {
  return {
    onKeyDown(event: KeyboardEvent) {
      const steps = SLIDER_STEPS[event.key];
      if (steps === undefined) return;
      event.preventDefault();
      step(steps);
    },
  };
}

export const keepFocusProps = { onMouseDown: (event: MouseEvent) => event.preventDefault() };

// A finger's tap sends a mouse's events as well, and would bring up the keyboard here.
let isMouse = false;

export const keepTypingProps = {
  onPointerDown: ({ pointerType }: PointerEvent) => void (isMouse = pointerType === 'mouse'),
  onMouseDown(event: MouseEvent<HTMLElement>) {
    if (!isMouse || !(event.target instanceof Element && event.target.closest('button, [role="button"]'))) return;
    event.preventDefault();
    // The full-screen editor has a field of its own, and React hands its presses on to the composer.
    const field =
      document.querySelector<HTMLElement>('textarea:focus') ?? event.currentTarget.querySelector('textarea');
    // An input method would begin the next text with the syllable that it is still forming.
    field?.blur();
    field?.focus({ preventScroll: true });
  },
};
