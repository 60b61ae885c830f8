/** Cuts a long text into two that can stand under each other: after a line, or else a word, near its middle. */
export function halveText(text: string): [string, string] {
  const middle = Math.floor(text.length / 2);
  const lineEnd = text.indexOf('\n', middle);
  if (lineEnd !== -1) return [text.slice(0, lineEnd), text.slice(lineEnd + 1)];
  // Chinese and Japanese have no spaces.
  const wordEnd = middle + text.slice(middle).search(/[\s。、，](?=.)/) + 1;
  return [text.slice(0, wordEnd), text.slice(wordEnd)];
}
