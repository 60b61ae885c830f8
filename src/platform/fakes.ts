const resets: (() => void)[] = [];

/** The steering record of a seam's fake. The test setup puts it back to its start values before each test. */
export function defineFake<State extends object>(start: () => State): State {
  const state = start();
  resets.push(() => Object.assign(state, start()));
  return state;
}

export function resetFakes(): void {
  for (const reset of resets) reset();
}
