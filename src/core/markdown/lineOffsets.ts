/** Until two of its lines are complete, a block may still turn out to belong to the block before it. */
export const LINES_THAT_DECIDE_A_BLOCK = 2;

const LINE_END = /\r\n|\r(?!$)|\n/g;

/** The offset at which each line begins. A final "\r" ends no line yet, since a "\n" may follow. */
export function lineOffsetsOf(text: string): number[] {
  return [0, ...Array.from(text.matchAll(LINE_END), (end) => end.index + end[0].length)];
}
