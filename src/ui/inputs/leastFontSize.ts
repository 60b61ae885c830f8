/** A device shows a field's text in any size. */
export const LEAST_FONT_SIZE = 0;
