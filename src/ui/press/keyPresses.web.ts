/*
 * One press of a key does one thing, too.
 *
 * A browser clicks with each repeat of a held Enter, and by the second one a dialog may have come up and taken the
 * focus. A shaking hand presses twice, with the same effect. A click doesn't say which key has made it, so this listens
 * for the keys and drops those that belong to the press before, wherever the focus is by then. Text keeps its repeats,
 * and so does scrolling. The clicks of screen readers come without a key and always count.
 *
 * It also presses the controls that a browser doesn't press by itself, as it would a button: Enter presses when it goes
 * down, Space when it is let go.
 */
import { isComposing } from '@/ui/keyboard/isComposing.web';
import type { Repeats } from './doubleTapGuard';

const SECOND_PRESS_MS = 250;
const CHOICES = '[role="checkbox"], [role="menuitem"], [role="radio"], [role="switch"], [role="tab"]';
const LINK_IN_TEXT = '[role="link"]:not(a)';

/** `at` is when the key was last seen: it may have been held. */
type KeyPress = { key: string; target: HTMLElement; at: number; isDown: boolean };

let last: KeyPress | undefined;

/** A control that isn't the kit's `Pressable` sets `data-repeats` itself. */
export const repeatsProps = (repeats: Repeats): object => (repeats ? { dataSet: { repeats: String(repeats) } } : {});

const repeatAlike = (first: HTMLElement, second: HTMLElement) =>
  first.dataset.repeats !== undefined && first.dataset.repeats === second.dataset.repeats;

/** Whether the key presses something there. Elsewhere it writes or scrolls. */
const isPress = (key: string, target: HTMLElement) =>
  key === 'Enter' ? !target.matches('textarea') : target.matches(`button, ${CHOICES}`);

function belongsToLast({ key, repeat, timeStamp }: KeyboardEvent, target: HTMLElement): boolean {
  if (target === last?.target && !isPress(key, target)) return false;
  if (repeat) return true;
  return last?.key === key && timeStamp - last.at < SECOND_PRESS_MS && !repeatAlike(last.target, target);
}

function handleKeyDown(event: KeyboardEvent): void {
  const { key, target, timeStamp: at } = event;
  if (!(target instanceof HTMLElement)) return;
  if ((key !== 'Enter' && key !== ' ') || isComposing(event)) {
    last = undefined;
    return;
  }
  if (belongsToLast(event, target)) {
    if (last) last.at = at;
    event.preventDefault();
    event.stopImmediatePropagation();
    return;
  }
  last = { key, target, at, isDown: true };
  if (!target.matches(key === 'Enter' ? `${CHOICES}, ${LINK_IN_TEXT}` : CHOICES)) return;
  event.preventDefault();
  // React Native Web would press it again when Enter is let go.
  event.stopPropagation();
  if (key === 'Enter') target.click();
}

function handleKeyUp({ key, target, timeStamp: at }: KeyboardEvent): void {
  if (last?.key !== key) return;
  const isPressed = last.isDown && target === last.target && key === ' ' && last.target.matches(CHOICES);
  last = { ...last, at, isDown: false };
  if (isPressed) last.target.click();
}

/** Text may also come without keys: pasted by mouse, dictated, filled in by the browser. */
function handleInput(): void {
  if (!last?.isDown) last = undefined;
}

document.addEventListener('keydown', handleKeyDown, true);
document.addEventListener('keyup', handleKeyUp, true);
document.addEventListener('input', handleInput, true);
