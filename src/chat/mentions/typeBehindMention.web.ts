import { COMPOSER_ID } from '@/composer/ChatComposer';
import { detectMentionTrigger } from '@/core/mentions/mentionTrigger';
import { useAppStore } from '@/state/useAppStore';

/** Ctrl+V pastes behind "@" too, but Ctrl+C copies what is selected in the sheet. */
const isTyping = ({ key, ctrlKey, metaKey }: KeyboardEvent) =>
  (key.length === 1 || key === 'Backspace') && !(key === 'c' && (ctrlKey || metaKey));

/**
 * Call it while the mention sheet is open. Returns the function that ends it. The sheet has the focus, and what somebody
 * goes on typing behind "@" would be lost. So the first key gives the focus to a field, and the browser types there: in
 * the sheet's search, or else in the composer, which is inert until then. The sheet closes once more than a word stands
 * behind "@".
 */
export function typeBehindMention(close: () => void): () => void {
  function handleKey(event: KeyboardEvent): void {
    const focused = document.activeElement;
    if (focused?.matches('[role="dialog"]') && isTyping(event)) {
      const field = focused.querySelector('input') ?? document.getElementById(COMPOSER_ID);
      field?.closest('[inert]')?.removeAttribute('inert');
      field?.focus({ preventScroll: true });
    } else if (focused?.id === COMPOSER_ID && event.key === 'Enter' && !event.shiftKey) {
      // It may be meant for the sheet, and mustn't send half a message.
      event.preventDefault();
      event.stopPropagation();
    }
  }

  document.addEventListener('keydown', handleKey, true);
  const stopWatching = useAppStore.subscribe(({ draftMessage }) => {
    if (!detectMentionTrigger(draftMessage)) close();
  });
  return () => {
    document.removeEventListener('keydown', handleKey, true);
    stopWatching();
  };
}
