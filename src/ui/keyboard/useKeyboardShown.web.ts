/** A browser makes room for its keyboard by itself, so no layout needs to know of it. */
export function useKeyboardShown(): boolean {
  return false;
}
