let controller = new AbortController();

/** Aborts when this session ends. Take it before the first wait, and look at it after each. */
export function sessionSignal(): AbortSignal {
  return controller.signal;
}

export function abortSessionWork(): void {
  controller.abort();
  controller = new AbortController();
}
