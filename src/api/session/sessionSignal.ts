let controller = new AbortController();

/**
 * The lifetime of the current session: it aborts at a sign-out, a forced logout and the next sign-in, right after
 * the `onSessionEnd` cleanups have started. Take it before the first `await`, and check it after each.
 */
export function sessionSignal(): AbortSignal {
  return controller.signal;
}

/** Guards a queued write, which must never reach the next account. */
export function requireSession(sessionEnded: AbortSignal): void {
  if (sessionEnded.aborted) throw new Error('The session ended before the change was saved.');
}

/** Returns a getter for state that starts afresh with each session, whatever request of the last one still hangs. */
export function perSession<State>(create: () => State): () => State {
  let held: { session: AbortSignal; state: State } | undefined;
  return () => {
    if (held?.session !== controller.signal) held = { session: controller.signal, state: create() };
    return held.state;
  };
}

/** Only `api/session` calls this. */
export function renewSessionSignal(): void {
  const ended = controller;
  controller = new AbortController();
  ended.abort();
}
