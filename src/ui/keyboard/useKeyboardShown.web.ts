/** A browser or the layer makes room for the keyboard, so no other layout needs to know of it. */
export function useKeyboardShown(): boolean {
  return false;
}
