export function isLineBreak(character: string | undefined): boolean {
  return character === '\n' || character === '\r';
}

/** The position behind the one line break (LF, CR or CR LF) at `position`, or `position` when there is none. */
export function skipLineBreak(text: string, position: number): number {
  if (text.startsWith('\r\n', position)) return position + 2;
  return isLineBreak(text[position]) ? position + 1 : position;
}
