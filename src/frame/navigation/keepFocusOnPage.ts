/** Returns the function that stops it. On a device the system moves the focus when its control goes. */
export function keepFocusOnPage(): () => void {
  return () => {};
}
