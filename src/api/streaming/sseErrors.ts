export class SseHttpError extends Error {
  readonly status: number;

  constructor(message: string, status: number) {
    super(message);
    this.name = 'SseHttpError';
    this.status = status;
  }
}

/** The token couldn't be refreshed just now. The session is still valid, so the connection may be tried again. */
export class SseAuthRetryError extends SseHttpError {
  constructor(message = 'Token refresh temporarily unavailable') {
    super(message, 503);
    this.name = 'SseAuthRetryError';
  }
}
