export const AUTH_LOOP_WINDOW_MS = 60_000;
export const AUTH_LOOP_THRESHOLD = 3;

function withinWindow(times: readonly number[], now: number): number[] {
  return times.filter((time) => time > now - AUTH_LOOP_WINDOW_MS);
}

export function pruneAndAppend(times: readonly number[], now: number): number[] {
  return [...withinWindow(times, now), now];
}

/** Whether forced logouts at these times mean a session that keeps failing, not one that ran out. */
export function isLoopTripped(times: readonly number[], now: number): boolean {
  return withinWindow(times, now).length >= AUTH_LOOP_THRESHOLD;
}
