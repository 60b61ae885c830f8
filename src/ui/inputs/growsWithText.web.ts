import type { TextStyle } from 'react-native';

/** A browser that doesn't know this property scrolls the text within the field's least height. */
export const growsWithText = { fieldSizing: 'content' } as TextStyle;
