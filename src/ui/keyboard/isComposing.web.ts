/** Safari ends a composition before the Enter that confirms it, and marks that key only by this code. */
const COMPOSITION_KEY_CODE = 229;

/** Whether the key belongs to an input method, which forms a word with it. */
export const isComposing = (event: KeyboardEvent) => event.isComposing || event.keyCode === COMPOSITION_KEY_CODE;
