/** Change listeners, called without arguments in the order in which they subscribed. */
export function createNotifier() {
  const listeners = new Set<() => void>();
  return {
    /** Returns the function that unsubscribes. */
    subscribe: (listener: () => void): (() => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    notify: (): void => Array.from(listeners).forEach((listener) => listener()),
  };
}
