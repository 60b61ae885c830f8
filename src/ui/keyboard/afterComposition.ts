let isForming = false;
// Android's keyboards begin a composition wherever the caret touches a word, and not only to form one.
globalThis.addEventListener?.('input', (event) => void (isForming = (event as InputEvent).isComposing), true);
globalThis.addEventListener?.('compositionend', () => void (isForming = false), true);

/** Runs `write` once a browser's input method forms no word: it would break or repeat one that the app writes over. */
export function afterComposition(write: () => void): void {
  if (!isForming) return write();
  const writeAfterWord = ({ target }: Event) => {
    // Firefox itself tells of the finished word only later.
    target?.dispatchEvent(new Event('input', { bubbles: true }));
    write();
  };
  addEventListener('compositionend', writeAfterWord, { once: true });
}
