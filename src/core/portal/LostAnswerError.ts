/** The work may be under way, and paid for, although nobody was told. */
export class LostAnswerError extends Error {
  override name = 'LostAnswerError';
}
