/*
 * Whoever opens a chat with a mouse goes on by typing, so the composer takes the focus. After a key or a screen reader's
 * press it would tear the user away from a list, and after a finger's it would bring up the keyboard.
 */
import { COMPOSER_ID } from '@/composer/ChatComposer';
import { onChatShown } from '@/state/showChatScreen.web';
import { isFieldShown, isShown, retryOnDomChange } from './retryOnDomChange.web';

let isMouse = false;
document.addEventListener('pointerdown', ({ pointerType }) => (isMouse = pointerType === 'mouse'), true);
// A click without a count comes from a screen reader or a script.
document.addEventListener('click', ({ detail }) => (isMouse &&= detail > 0), true);
document.addEventListener('keydown', ({ key }) => (isMouse &&= key !== 'Enter' && key !== ' '), true);

let isNext = false;

/** Whether the last screen change was to a chat that the user opened with a mouse. */
export function isComposerNext(): boolean {
  const was = isNext;
  isNext = false;
  return was;
}

/** Returns whether the focus has found its place: in the composer, or in a field that the user has gone on to. */
export function focusComposer(): boolean {
  const composer = document.getElementById(COMPOSER_ID);
  if (isFieldShown(document.activeElement)) return true;
  if (!composer || !isShown(composer)) return false;
  composer.focus({ preventScroll: true });
  return true;
}

onChatShown(() => {
  const isInFront = (document.getElementById(COMPOSER_ID)?.getClientRects().length ?? 0) > 0;
  isNext = isMouse && !isInFront;
  if (isMouse && isInFront) retryOnDomChange(focusComposer);
});

// Outside a field, as in a page that has just been opened, what is typed would be lost. Only the space has a use there.
document.addEventListener('keydown', ({ key, ctrlKey, metaKey }) => {
  if (key.length === 1 && key !== ' ' && !ctrlKey && !metaKey) focusComposer();
});
