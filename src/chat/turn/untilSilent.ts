const SILENCE_LIMIT_MS = 30_000;
const FIRST_LIMIT_MS = 10_000;

/**
 * Runs `listen` with a signal that also aborts after 30 s without a call of `heard`, or after `firstLimitMs` without a
 * first one. Returns whether `listen` fell silent.
 */
export async function untilSilent(
  signal: AbortSignal,
  listen: (signal: AbortSignal, heard: () => void) => Promise<void>,
  firstLimitMs = FIRST_LIMIT_MS,
): Promise<boolean> {
  const controller = new AbortController();
  const abort = () => controller.abort();
  let timer = setTimeout(abort, firstLimitMs);
  function heard(): void {
    clearTimeout(timer);
    timer = setTimeout(abort, SILENCE_LIMIT_MS);
  }

  signal.addEventListener('abort', abort);
  try {
    await listen(controller.signal, heard);
    return controller.signal.aborted && !signal.aborted;
  } finally {
    clearTimeout(timer);
    signal.removeEventListener('abort', abort);
  }
}
