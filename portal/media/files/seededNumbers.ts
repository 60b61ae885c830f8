import { createHash } from 'node:crypto';

/** Numbers from 0 to 1 that are the same for the same text, so that a file can be made anew instead of stored. */
export function seededNumbers(text: string): () => number {
  let state = createHash('sha256').update(text).digest().readUInt32BE();
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return state / 2 ** 32;
  };
}
