export interface SerialQueue {
  /** Runs `task` when all earlier tasks of the same key have ended. A failure rejects only its own task. */
  run<T>(key: string, task: () => Promise<T>): Promise<T>;
  /**
   * Like `run`, but joins the key's last task if that is a read which hasn't started. A joined read still begins after
   * the call, so it is as fresh as a read of one's own. All reads of a key must be the same.
   */
  read<T>(key: string, task: () => Promise<T>): Promise<T>;
  /** Resolves when the tasks queued so far under `key` have ended, however they ended. */
  settled(key: string): Promise<void>;
}

/** One writer at a time for each stored document. */
export function createSerialQueue(): SerialQueue {
  const tails = new Map<string, Promise<void>>();
  const waitingReads = new Map<string, Promise<unknown>>();
  const settled = (key: string) => tails.get(key) ?? Promise.resolve();

  function run<T>(key: string, task: () => Promise<T>): Promise<T> {
    waitingReads.delete(key);
    const result = settled(key).then(task);
    const forget = () => {
      if (tails.get(key) === tail) tails.delete(key);
    };
    const tail = result.then(forget, forget);
    tails.set(key, tail);
    return result;
  }

  function read<T>(key: string, task: () => Promise<T>): Promise<T> {
    const waiting = waitingReads.get(key);
    if (waiting) return waiting as Promise<T>;
    const result: Promise<T> = run(key, () => {
      if (waitingReads.get(key) === result) waitingReads.delete(key);
      return task();
    });
    waitingReads.set(key, result);
    return result;
  }

  return { run, read, settled };
}
