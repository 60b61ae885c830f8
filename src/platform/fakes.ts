const resets: (() => void)[] = [];

/** Creates the record through which tests control a fake. The test setup resets it before each test. */
export function defineFake<State extends object>(start: () => State): State {
  const state = start();
  resets.push(() => Object.assign(state, start()));
  return state;
}

export function resetFakes(): void {
  for (const reset of resets) reset();
}
