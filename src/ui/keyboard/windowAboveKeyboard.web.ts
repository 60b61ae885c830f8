/** Safari lays its keyboard over the page, and may shift the page under it. */
export function windowAboveKeyboard(): { top: number; bottom: number } {
  const { offsetTop: top, height } = globalThis.visualViewport ?? { offsetTop: 0, height: globalThis.innerHeight };
  return { top, bottom: top + height };
}
