/** The work may be under way, and paid for, although nobody was told. */
export class LostResponseError extends Error {
  override name = 'LostResponseError';
}
