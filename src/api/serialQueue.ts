export interface SerialQueue {
  /** Runs `task` when all earlier tasks of the same key have ended. A failure rejects only its own task. */
  run<T>(key: string, task: () => Promise<T>): Promise<T>;
  /** Resolves when the tasks queued so far under `key` have ended, however they ended. */
  settled(key: string): Promise<void>;
}

/** One writer at a time for each stored document. */
export function createSerialQueue(): SerialQueue {
  const tails = new Map<string, Promise<void>>();
  const settled = (key: string) => tails.get(key) ?? Promise.resolve();

  return {
    settled,
    run(key, task) {
      const result = settled(key).then(task);
      const forget = () => {
        if (tails.get(key) === tail) tails.delete(key);
      };
      const tail = result.then(forget, forget);
      tails.set(key, tail);
      return result;
    },
  };
}
