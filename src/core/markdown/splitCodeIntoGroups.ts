const GROUP_LENGTH = 2000;

/**
 * Splits code into runs of whole lines that are laid out apart; the runs of a text stay the same while it grows.
 * It cuts only between two lines that hold something: an empty line at a run's edge would be lost on screen and in a copy.
 */
export function splitCodeIntoGroups(text: string): string[] {
  const lineBreak = /[^\n]\n(?=[^\n])/g;
  const groups: string[] = [];
  let start = 0;
  for (;;) {
    lineBreak.lastIndex = start + GROUP_LENGTH;
    const found = lineBreak.exec(text);
    if (!found) return [...groups, text.slice(start)];
    groups.push(text.slice(start, found.index + 1));
    start = found.index + 2;
  }
}
