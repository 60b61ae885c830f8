import type { TextStyle } from 'react-native';

/** Makes a multiline field as tall as its text, which a device does by itself. */
export const growsWithText: TextStyle = {};
