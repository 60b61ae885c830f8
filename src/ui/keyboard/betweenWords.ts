let isForming = false;
globalThis.addEventListener?.('compositionstart', () => void (isForming = true), true);
globalThis.addEventListener?.('compositionend', () => void (isForming = false), true);

/** Runs `write` once a browser's input method forms no word: it would break or repeat one that the app writes over. */
export function betweenWords(write: () => void): void {
  if (!isForming) return write();
  const writeAfterWord = ({ target }: Event) => {
    // Firefox itself tells of the finished word only later.
    target?.dispatchEvent(new Event('input', { bubbles: true }));
    write();
  };
  addEventListener('compositionend', writeAfterWord, { once: true });
}
