/**
 * One gate for the whole app, at which callers wait until a draft has become a stored conversation.
 * The tracker never fails: a failure is kept here and raised to exactly one waiter, also to one that comes
 * after the operation has ended. Tracking a new operation forgets a failure that nobody came for.
 */
const gate: { inFlight?: Promise<void>; failure?: { error: unknown } } = {};

export function trackMaterializeDraftInFlight(operation: Promise<unknown>): Promise<void> {
  gate.failure = undefined;
  const tracker: Promise<void> = operation
    .catch((error: unknown) => {
      gate.failure = { error };
    })
    .then(() => {
      if (gate.inFlight === tracker) gate.inFlight = undefined;
    });
  gate.inFlight = tracker;
  return tracker;
}

export async function awaitMaterializeDraftIfInFlight(): Promise<void> {
  if (gate.inFlight) await gate.inFlight;
  const { failure } = gate;
  gate.failure = undefined;
  if (failure) throw failure.error;
}

export function resetMaterializeDraftGateForTests(): void {
  gate.inFlight = undefined;
  gate.failure = undefined;
}
