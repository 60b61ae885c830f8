/** The player's own failure. It has no message, since the system's wording means nothing to a user. */
export class PlaybackError extends Error {
  /** "refused": a browser wants a fresh tap first. "unplayable": the file is not audio that the player knows. */
  readonly reason: 'refused' | 'unplayable';

  constructor(reason: PlaybackError['reason']) {
    super();
    this.name = 'PlaybackError';
    this.reason = reason;
  }
}

export const isUnplayableFile = (error: unknown) => error instanceof PlaybackError && error.reason === 'unplayable';
