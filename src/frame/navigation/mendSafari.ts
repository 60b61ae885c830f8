/** Returns the function that stops it. A device has no such browser. */
export function mendSafari(): () => void {
  return () => {};
}
