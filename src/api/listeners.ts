export type Listeners<Event> = {
  /** Returns the function that removes the listener again. */
  add: (listener: (event: Event) => void) => () => void;
  /** Calls the current listeners, in the order they were added. */
  emit: (event: Event) => void;
};

export function createListeners<Event>(): Listeners<Event> {
  const listeners = new Set<(event: Event) => void>();
  return {
    add(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    emit(event) {
      for (const listener of Array.from(listeners)) {
        try {
          listener(event);
        } catch {
          // A broken listener must fail neither the request behind the event nor the other listeners.
        }
      }
    },
  };
}
