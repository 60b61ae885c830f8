/** A portal answer whose status is not 2xx. */
export class ApiError extends Error {
  readonly status: number;
  /** The body as JSON, else as text, else nothing. */
  readonly payload: unknown;
  readonly sessionExpired: boolean;

  constructor(message: string, status: number, payload?: unknown, sessionExpired = false) {
    super(message);
    this.name = 'ApiError';
    this.status = status;
    this.payload = payload;
    this.sessionExpired = sessionExpired;
  }
}

export function isNotFound(error: unknown): boolean {
  return error instanceof ApiError && error.status === 404;
}

/** A 404 counts as deleted: another device was faster, or an earlier try got through and only its answer was lost. */
export async function deletedOrGone(deletion: Promise<unknown>): Promise<void> {
  try {
    await deletion;
  } catch (error) {
    if (!isNotFound(error)) throw error;
  }
}
